namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public enum FlagStatus
{
    /// <summary>The match has not placed it yet.</summary>
    None = 0,
    AtBase = 1,
    Dropped = 2,
    Carried = 3,
}

/// <summary>What is true of one team's flag, on every client alike.</summary>
public sealed class FlagState
{
    private const int Nobody = -1;

    /// <summary>The player's object that carries it, by its view.</summary>
    public int CarrierViewId { get; private set; } = Nobody;
    public FlagStatus Status { get; private set; }

    public void SetAtBase() => (CarrierViewId, Status) = (Nobody, FlagStatus.AtBase);

    public void SetDropped() => (CarrierViewId, Status) = (Nobody, FlagStatus.Dropped);

    public void SetCarried(int viewId) => (CarrierViewId, Status) = (viewId, FlagStatus.Carried);

    public void Clear() => (CarrierViewId, Status) = (Nobody, FlagStatus.None);

    public bool CanBePickedUp() => CarrierViewId == Nobody && Status != FlagStatus.None;
}
