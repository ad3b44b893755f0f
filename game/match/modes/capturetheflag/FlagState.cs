namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public enum FlagStatus
{
    /// <summary>The match has not begun.</summary>
    None = 0,
    AtBase = 1,
    Dropped = 2,
    Carried = 3,
}

/// <summary>The state of one team's flag, the same on every client.</summary>
public sealed class FlagState
{
    private const int Nobody = -1;

    /// <summary>The network view of the player who carries the flag.</summary>
    public int CarrierViewId { get; private set; } = Nobody;
    public FlagStatus Status { get; private set; }

    public void SetAtBase() => (CarrierViewId, Status) = (Nobody, FlagStatus.AtBase);

    public void SetDropped() => (CarrierViewId, Status) = (Nobody, FlagStatus.Dropped);

    public void SetCarried(int viewId) => (CarrierViewId, Status) = (viewId, FlagStatus.Carried);

    public void Clear() => (CarrierViewId, Status) = (Nobody, FlagStatus.None);

    public bool CanBePickedUp() => CarrierViewId == Nobody && Status != FlagStatus.None;
}
