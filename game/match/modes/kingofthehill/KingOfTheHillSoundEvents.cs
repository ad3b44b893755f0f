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

    /// <summary>Sounds for as long as somebody takes the hill.</summary>
    public string ContestEvent => _contestEvent;

    /// <summary>It has passed the middle.</summary>
    public string NeutralEvent => _neutralEvent;
    public string CapturedEvent => _capturedEvent;
}
