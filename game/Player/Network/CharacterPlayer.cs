using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Plays back another client's player with a short delay. The first snapshot makes the player appear on this client. Like <see
/// cref="Controls.PlayerControls"/>, it runs before everything that shows the player.
/// </summary>
[HookOrder(-10)]
public sealed class CharacterPlayer : ObjectPlayer, IOcclusionHandler
{
    private readonly PlayerSnapshotInterpolator _interpolator = new();
    private PlayerController _player = null!;
    private bool _started;

    protected override SnapshotInterpolator GetInterpolator() => _interpolator;

    protected override void ApplyMessage(GameMessageBase message)
    {
        if (!_started)
        {
            _started = true;
            _player.FinishInstantiate();
            if (_interpolator.Visibility != Visibility.Invisible)
                return;
        }
        _player.ApplySnapshot((PlayerSnapshot)message);
    }

    public void Setup() => _player = this.GetRequireComponent<PlayerController>();

    public void OnTeamAssigned() => _interpolator.Visibility = Visibility.Visible;

    public void OnReleased()
    {
        Clear();
        _started = false;
    }

    public void OnVisible() => _interpolator.Visibility = Visibility.Visible;

    /// <summary>Shows the current pose at once, instead of the pose from when the player was last visible.</summary>
    public void OnVisibleLate() => Tick();

    public void OnInvisible() => _interpolator.Visibility = Visibility.Invisible;
}
