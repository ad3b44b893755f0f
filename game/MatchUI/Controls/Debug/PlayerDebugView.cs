/*
 * Copies a player's recoil, step and distance values into debug bars and a label on each
 * UpdateView call. It keeps no player of its own, so SetPlayer has nothing to do.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the progress of the gun's recoil and the player's steps, and how far the player is from the camera.</summary>
public sealed class PlayerDebugView : HudComponentView
{
    [Field]
    private Image _gunRecoilProgresBar = null!;

    [Field]
    private Image _footstepTraceProgresBar = null!;

    [Field]
    private Image _footstepProgres = null!;

    [Field]
    private Image _footstepProgresHalf = null!;

    /// <summary>In metres.</summary>
    [Field]
    private Label _distanceText = null!;

    public override void SetPlayer(PlayerController? player) { }

    public override void UpdateView(PlayerController player)
    {
        // With any other weapon the bar stays at the last gun's value.
        if (player.Weaponry.CurrentWeapon is GunController gun)
            _gunRecoilProgresBar.Fill = gun.RecoilProgress;
        var steps = player.ArmsAnimation.Steps;
        _footstepTraceProgresBar.Fill = steps.TracedPhase;
        _footstepProgres.Fill = steps.Phase;
        _footstepProgresHalf.Fill = steps.OtherPhase;
        // Without a living main camera the old distance stays. One decimal is shown, so 12.34
        // appears as 12.3.
        if (Camera.Main.IfAlive() is { } camera)
            _distanceText.Text = $"{Vector3.Distance(player.Transform.Position, camera.Transform.Position):0.0}";
    }
}
