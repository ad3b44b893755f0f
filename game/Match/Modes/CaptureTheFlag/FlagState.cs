namespace Korvanth.Vashmere.Match.CaptureTheFlag;

public enum FlagStatus
{
    /// <summary>The flag has not been placed yet.</summary>
    None = 0,
    AtBase = 1,
    Dropped = 2,
    Carried = 3,
}

/// <summary>The state of a team's flag. It is the same on all clients.</summary>
public sealed class FlagState
{
    private const int Nobody = -1;

    /// <summary>The view id of the player who carries it.</summary>
    public int CarrierViewId { get; private set; } = Nobody;
    public FlagStatus Status { get; private set; }

    public void SetAtBase() => (CarrierViewId, Status) = (Nobody, FlagStatus.AtBase);

    public void SetDropped() => (CarrierViewId, Status) = (Nobody, FlagStatus.Dropped);

    public void SetCarried(int viewId) => (CarrierViewId, Status) = (viewId, FlagStatus.Carried);

    public void Clear() => (CarrierViewId, Status) = (Nobody, FlagStatus.None);

    public bool CanBePickedUp() => CarrierViewId == Nobody && Status != FlagStatus.None;
}
