/*
 * Puts a player from the pool on an invisible ground and moves it by keys that the caller sets.
 * The caller changes Keys and then calls Step, which applies them and advances the world by the
 * same time. LendEyes and TakeEyesBack enclose first-person pictures. Leave comes last, since it
 * destroys both the player and the ground.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Core;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Tools;

/// <summary>A player without a match, with any weapon. The pressed keys are set by code.</summary>
internal sealed class Performer
{
    private readonly SceneObject _yard;

    public Performer(string weapon, InventoryId skin = InventoryId.None)
    {
        _yard = new SceneObject("Yard", typeof(BoxCollider));
        _yard.GetComponent<BoxCollider>()!.Size = new(200, 1, 200);
        // The collider is 1 high and lies half of that lower, so its top is at y = 0, where the
        // player is placed.
        _yard.Transform.Position = new(0, -0.5f, 0);
        // The managers are shared and outlive a performer, so just the first one sets them up.
        if (!WeaponManager.Instance.IsInitialized)
            WeaponManager.Instance.Init(WeaponResources.LoadAllWeaponParameters(), [], 0);
        if (PlayerManager.Instance.PlayerTemplate == null)
            PlayerManager.Instance.Init("Guard", new("Guard", "Harbour"), 0, "Raider", new("Raider", "Dust"), 0);
        Player = PlayerManager.Instance.TakeFromPool("Ct_Harbour", Vector3.Zero, Quaternion.Identity).GetComponent<PlayerController>()!;
        Player.Occlusion.SetVisible(true);
        Player.SetBodyEnabled(true);
        // Throws if the name is not a WeaponId.
        var id = Enum.Parse<WeaponId>(weapon);
        if (id != WeaponId.Knife)
            Player.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(id, 0, skin));
    }

    public PlayerController Player { get; }
    public PlayerInput Keys { get; } = new();
    public Vector3 Place => Player.Transform.Position;

    public void Step(float seconds)
    {
        Player.ApplyInput(Keys, seconds);
        // A jump and a turn last for one step. The caller must set them again for the next one,
        // while movement and crouching stay pressed.
        Keys.Jump = false;
        Keys.Look = default;
        App.Current.Step(seconds);
    }

    /// <summary>Shows the first-person view in a camera, with the player's arms.</summary>
    public void LendEyes(Camera camera)
    {
        var arms = new SceneObject("OwnView").AddComponent<Camera>();
        (arms.Mask, arms.Depth, arms.Clear) = (Layers.FpsLayerMask, 1, ClearMode.Depth);
        camera.FieldOfView = 60;
        // The arms have a camera of their own, which clears just the depth and draws on top.
        // Without this line the main camera would draw their layers too.
        camera.Mask &= ~Layers.FpsLayerMask;
        Player.AttachMainCamera(camera);
        Player.AttachFpsCamera(arms);
        Player.SwitchToFps();
        Player.FpsCamera!.ShowWeaponView();
    }

    public void TakeEyesBack()
    {
        // Fetched first, while the player still has the camera.
        var arms = Player.FpsCamera!.SceneObject;
        Player.DetachCameras();
        EngineObject.DestroyNow(arms);
    }

    public void Leave()
    {
        EngineObject.DestroyNow(Player.SceneObject);
        EngineObject.DestroyNow(_yard);
    }
}
