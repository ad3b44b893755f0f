namespace Korvanth.Vashmere.Main;

/// <summary>Which version of the agreement a player has accepted.</summary>
public sealed class PrivacyInfo
{
    public int DocumentVersion;

    /// <summary>Day, month and year, as 31.12.2026.</summary>
    public string Date = "";

    public override string ToString() => $"{DocumentVersion}-{Date}";
}
