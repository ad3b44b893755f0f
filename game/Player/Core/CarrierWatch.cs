using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Notices when the player who carries a flag, a hat or the bomb can no longer drop it: they are dead, without a connection or gone. Then
/// the master client drops it for them.
/// </summary>
internal sealed class CarrierWatch
{
    /// <summary>In seconds. Usually the player's own client reports the loss within this time.</summary>
    private const float Patience = 1;

    private int _viewId;
    private float _inPlayAt;

    /// <summary>Where the player was last seen.</summary>
    public Vector3 Place { get; private set; }

    /// <summary>Call this once a frame. It is true for one frame, and again after a while if nothing has happened.</summary>
    /// <param name="viewId">The carrier's view, or 0 or less for nobody.</param>
    /// <param name="start">Where the player took it.</param>
    public bool IsLost(int viewId, Vector3 start)
    {
        if (viewId != _viewId)
            (_viewId, _inPlayAt, Place) = (viewId, Time.Now, start);
        if (viewId <= 0)
            return false;
        var view = PhotonView.Find(viewId);
        if (view != null)
            Place = view.Transform.Position;
        if (IsInPlay(view))
            _inPlayAt = Time.Now;
        if (Time.Now - _inPlayAt < Patience)
            return false;
        _inPlayAt = Time.Now;
        return PhotonNetwork.isMasterClient;
    }

    /// <summary>Whether a player's character exists and is alive, and the player is connected.</summary>
    public static bool IsInPlay(PhotonView? view) => view != null && view.owner is { IsInactive: false } owner && !owner.IsDead();
}
