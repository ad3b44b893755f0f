namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public sealed class FlagSoundEvents
{
    /// <summary>A flag has been brought home.</summary>
    [Field]
    private string _flagScoredEvent = "";

    [Field]
    private string _crowedEvent = "";

    public string FlagScoredEvent => _flagScoredEvent;

    /// <summary>Heard by the team that has lost its flag.</summary>
    public string CrowedEvent => _crowedEvent;
}
