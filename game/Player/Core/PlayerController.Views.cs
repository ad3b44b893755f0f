/*
 * Switches a player between the full character and the first-person arms, and connects cameras to
 * it. Both switches go through SetActiveBiped and then SetViewMode, each of which informs the
 * controllers. IsBodyEnabled holds whether the body should be shown, and the occlusion callbacks
 * only hide or restore the model on top of that. A model must have been activated before
 * SetBodyEnabled is called, because it uses the active LOD group.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>The visible model and the cameras of a player.</summary>
public sealed partial class PlayerController
{
    /// <summary>
    /// Release resets the mode to None, so this check doesn't stop a reused object from getting its
    /// model again in AssignTeam.
    /// </summary>
    public void SwitchToTps()
    {
        if (ViewMode == ViewMode.TPS)
            return;
        SetActiveBiped(CharacterBiped);
        SetViewMode(ViewMode.TPS);
    }

    public void SwitchToFps()
    {
        if (ViewMode == ViewMode.FPS)
            return;
        SetActiveBiped(ArmsBiped);
        SetViewMode(ViewMode.FPS);
    }

    public void SetActiveBiped(BipedMap biped)
    {
        // The new model was stashed when it was attached or last replaced, so it is brought back
        // before it is placed.
        PlayerTrash.Instance.Restore(biped);
        biped.Transform.LocalPosition = Vector3.Zero;
        biped.Transform.LocalRotation = Quaternion.Identity;
        // Activating the current model again must not stash it, or the model just restored would
        // vanish.
        if (ActiveBiped != null && ActiveBiped != biped)
            PlayerTrash.Instance.Stash(ActiveBiped);
        ActiveBiped = biped;
        _activeLodGroup = biped.GetRequireComponent<SkinnedMeshLodGroup>();
        foreach (var controller in _controllers)
            controller.OnBipedMapChanged(biped);
        // The new model's LOD group doesn't know the current visibility yet, so it is applied
        // again.
        SetBodyEnabled(IsBodyEnabled);
    }

    public void SetViewMode(ViewMode viewMode)
    {
        ViewMode = viewMode;
        foreach (var controller in _controllers)
            controller.OnViewModeChanged(viewMode);
    }

    public void SetBodyEnabled(bool enabled)
    {
        IsBodyEnabled = enabled;
        Weaponry.SetWeaponsVisible(enabled);
        _activeLodGroup!.SetVisible(enabled);
        Hit.TriggerCollider.Enabled = enabled;
        // The local player needs the capsule to walk, even if nobody sees the body.
        if (Owner is { IsLocal: false })
            _body.Enabled = enabled;
    }

    void IOcclusionHandler.OnVisible()
    {
        if (ActiveBiped == null)
            return;
        PlayerTrash.Instance.Restore(ActiveBiped);
        _activeLodGroup!.SetVisible(IsBodyEnabled);
        Weaponry.SetWeaponsVisible(IsBodyEnabled);
    }

    void IOcclusionHandler.OnVisibleLate() { }

    /// <summary>
    /// Leaves IsBodyEnabled as it is, so that OnVisible can return to the same state. A pooled
    /// player has no active model and is skipped.
    /// </summary>
    void IOcclusionHandler.OnInvisible()
    {
        if (ActiveBiped == null)
            return;
        PlayerTrash.Instance.Stash(ActiveBiped);
        Weaponry.SetWeaponsVisible(false);
    }

    public void AttachMainCamera(Camera mainCamera)
    {
        ArgumentNullException.ThrowIfNull(mainCamera);
        // A camera that has served a player before keeps its component, so attaching it again adds
        // no second one.
        MainCamera = mainCamera.SceneObject.GetOrAdd<PlayerMainCamera>();
        MainCamera.Attach(this, _mainCameraHolder);
    }

    public void AttachFpsCamera(Camera fpsCamera)
    {
        ArgumentNullException.ThrowIfNull(fpsCamera);
        FpsCamera = fpsCamera.SceneObject.GetOrAdd<PlayerFPSCamera>();
        FpsCamera.Attach(this, _fpsCameraHolder.Transform);
    }

    public void DetachCameras()
    {
        if (MainCamera != null)
            MainCamera.Detach();
        if (FpsCamera != null)
            FpsCamera.Detach();
    }

    /// <summary>
    /// Setup subscribes this to Hit.HitReceived. Without an attached main camera it does nothing.
    /// </summary>
    private void ShakeCamera(NetworkMessage hitData)
    {
        // Explosions shake all cameras nearby themselves.
        if (MainCamera != null && !hitData.weaponId.IsGrenade())
            MainCamera.PlayHitShake(hitData.direction);
    }

    /// <summary>Called by the camera when it leaves the player.</summary>
    public void ClearMainCamera() => MainCamera = null;

    public void ClearFpsCamera() => FpsCamera = null;

    /// <summary>Shows the first-person arms again after something else has replaced them.</summary>
    public void ResumeFpsCamera() => Weaponry.RestoreFpsCamera();
}
