using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Player.Test;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows the local player of the level test through their own eyes or from outside.</summary>
public sealed class TestView
{
    private readonly Camera _mainCamera;

    /// <summary>The camera hangs on it while it is not on the player.</summary>
    private readonly Transform _stand;

    public TestView(Camera mainCamera, Camera fpsCamera)
    {
        _mainCamera = mainCamera;
        _stand = mainCamera.Transform.Parent!;
        (Inspector.FpsCamera, Inspector.MainCamera) = (fpsCamera, mainCamera);
    }

    private static TestCharacaterInspector Inspector => TestCharacaterInspector.Instance;

    /// <summary>Shows a player in first-person view. The developer controls them.</summary>
    public void Show(PlayerController player) => Inspector.Inspect(player);

    /// <summary>From over the player's shoulder, and back.</summary>
    public void Toggle(PlayerController player)
    {
        var follower = _mainCamera.GetOrAdd<CameraCharacterFollower>();
        if (player.ViewMode != ViewMode.FPS)
        {
            follower.Enabled = false;
            Show(player);
            return;
        }
        WatchFrom(player, _mainCamera.Transform.Position, _mainCamera.Transform.Rotation);
        follower.SetTarget(player.Transform);
    }

    public void WatchFrom(PlayerController player, Vector3 place, Quaternion view)
    {
        (_stand.Position, _stand.Rotation) = (place, view);
        player.DetachCameras();
        Inspector.ShowThirdPerson();
        _mainCamera.Transform.SetParent(_stand, keepWorld: false);
        _mainCamera.Transform.SetLocal(Vector3.Zero, Quaternion.Identity);
    }
}
