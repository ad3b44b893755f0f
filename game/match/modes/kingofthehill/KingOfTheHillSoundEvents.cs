namespace Korvanth.Vashmere.Match.KingOfTheHill;

public sealed class KingOfTheHillSoundEvents
{
    /// <summary>The player has killed somebody.</summary>
    [Field]
    private string _killSound = "";

    [Field]
    private string _contestEvent = "";

    [Field]
    private string _neutralEvent = "";

    /// <summary>A team has taken the hill.</summary>
    [Field]
    private string _capturedEvent = "";

    public string KillSound => _killSound;

    /// <summary>Plays while a team takes the hill.</summary>
    public string ContestEvent => _contestEvent;

    /// <summary>The hill belongs to nobody any more.</summary>
    public string NeutralEvent => _neutralEvent;
    public string CapturedEvent => _capturedEvent;
}
