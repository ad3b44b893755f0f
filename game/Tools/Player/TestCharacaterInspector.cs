/*
 * Connects one player with the two cameras and the player controls, and remembers them so that the
 * view can be switched later.
 */
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Player.Test;

/// <summary>Lets a developer control one player, in first-person view and from outside.</summary>
public sealed class TestCharacaterInspector : LazySingleton<TestCharacaterInspector>
{
    /// <summary>
    /// Both cameras must be set before Inspect, which attaches them to the player.
    /// </summary>
    public Camera FpsCamera = null!;
    public Camera MainCamera = null!;

    private PlayerController? _player;

    public void Inspect(PlayerController player)
    {
        _player = player;
        player.AttachMainCamera(MainCamera);
        player.AttachFpsCamera(FpsCamera);
        player.SwitchToFps();
        if (PlayerControls.Instance != null)
            PlayerControls.Instance.SetPlayer(player);
    }

    public void ShowFirstPerson()
    {
        // Does nothing until a player has been inspected.
        if (_player != null)
            _player.SwitchToFps();
    }

    public void ShowThirdPerson()
    {
        if (_player != null)
            _player.SwitchToTps();
    }
}
