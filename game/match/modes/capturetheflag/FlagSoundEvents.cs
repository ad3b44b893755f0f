namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public sealed class FlagSoundEvents
{
    /// <summary>The player's team has scored.</summary>
    [Field]
    private string _flagScoredEvent = "";

    [Field]
    private string _crowedEvent = "";

    public string FlagScoredEvent => _flagScoredEvent;

    /// <summary>The player's team has lost its flag.</summary>
    public string CrowedEvent => _crowedEvent;
}
