namespace Korvanth.Vashmere.Main;

/// <summary>The version of the privacy agreement that a player has accepted. It is stored with their account.</summary>
public sealed class PrivacyInfo
{
    public int DocumentVersion;

    /// <summary>In the form 31.12.2026.</summary>
    public string Date = "";

    public override string ToString() => $"{DocumentVersion}-{Date}";
}
