namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public sealed class FlagSoundEvents
{
    /// <summary>The sound when a flag has been captured.</summary>
    [Field]
    private string _flagScoredEvent = "";

    [Field]
    private string _crowedEvent = "";

    public string FlagScoredEvent => _flagScoredEvent;

    /// <summary>The sound for the team that has lost its flag.</summary>
    public string CrowedEvent => _crowedEvent;
}
