namespace Korvanth.Vashmere.Match.KingOfTheHill;

public sealed class KingOfTheHillSoundEvents
{
    /// <summary>The sound when the player has killed somebody.</summary>
    [Field]
    private string _killSound = "";

    [Field]
    private string _contestEvent = "";

    [Field]
    private string _neutralEvent = "";

    /// <summary>The sound when a team has taken the hill.</summary>
    [Field]
    private string _capturedEvent = "";

    public string KillSound => _killSound;

    /// <summary>The sound that plays while a team is taking the hill.</summary>
    public string ContestEvent => _contestEvent;

    /// <summary>The sound when the hill becomes neutral.</summary>
    public string NeutralEvent => _neutralEvent;
    public string CapturedEvent => _capturedEvent;
}
