/*
 * Lets the local player defuse the bomb and shows the same state on other clients. While the
 * button is held, Tick asks the bomb's Fuse for the right to defuse, waits for the answer, then
 * enters Defusing and derives the progress from the Fuse's start time. Releasing the button or
 * failing CanUse leads to Break, which gives the bomb up. Snapshots carry state and progress, and
 * SetState plays the start sound for local and received changes alike.
 */
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The tool that defuses the bomb. The player does not hold it, but presses the action button near the bomb. <see cref="BombManager"/>
/// decides how long it takes and who was first.
/// </summary>
[Needs(typeof(DefuseKitSoundController))]
public sealed class DefuseKitController : KitController, IProgressAction, IControlLock
{
    private float _progress;
    private DefuseKitState _state;

    /// <summary>The last state whose sound was played.</summary>
    private DefuseKitState _appliedState;

    public new DefuseKitParameters Parameters => (DefuseKitParameters)base.Parameters;
    public DefuseKitState State => _state;

    public bool IsInProgress => _state == DefuseKitState.Defusing;
    public float Progress => _progress;
    public float TimeLeft => Parameters.DefuseDuration - (Time.Now - BombManager.Instance.Fuse.DefuseStartTime);
    public string ProgressName => Texts.Get("DefuseKit/DefusingProgressName");

    /// <summary>
    /// A pending request blocks nothing yet, because the state becomes Defusing only after the Fuse
    /// has named this player as the defuser.
    /// </summary>
    public bool BlocksMovement => IsInProgress;
    public bool BlocksFire => IsInProgress;
    public bool BlocksDrop => IsInProgress;

    public override WeaponType GetWeaponType() => WeaponType.DefuseKit;

    public override void Assign(int ownerId, InventoryId skinId)
    {
        base.Assign(ownerId, skinId);
        (_progress, _state, _appliedState) = (0, DefuseKitState.None, DefuseKitState.None);
    }

    public override bool CanUse() => BombManager.Instance.Fuse.CanDefuse(Parameters.DefuseDistance);

    public override WeaponSnapshot CreateSnapshot() => new DefuseKitStateMessage { State = _state, Progress = _progress };

    public override void ApplySnapshot(WeaponSnapshot snapshot)
    {
        base.ApplySnapshot(snapshot);
        var message = (DefuseKitStateMessage)snapshot;
        _progress = message.Progress;
        SetState(message.State);
    }

    private void SetState(DefuseKitState state)
    {
        _state = state;
        // Snapshots can repeat a state, so only the change to Defusing plays the sound. Going back
        // to None arms it again.
        if (state == DefuseKitState.Defusing && _appliedState != state)
            AnimationController.EventController.PlayEventSound(WeaponEventType.GunLock1);
        _appliedState = state;
    }

    public override void Tick(WeaponControllerCmd input, float deltaTime, float time)
    {
        base.Tick(input, deltaTime, time);
        if (!BombManager.IsNetworkReady)
            return;
        var bomb = BombManager.Instance;
        // Without this wait, a held button would send another request with each tick until the
        // answer came.
        if (bomb.Fuse.IsRequestPending)
            return;
        // Progress is elapsed time over duration: with 10 seconds, a start 4 seconds ago gives
        // 0.4. Leaving the range with the button still held ends in Break, and the next tick
        // begins anew.
        if (input.defuse && !IsInProgress)
            Begin(bomb);
        else if (input.defuse && CanUse() && bomb.Fuse.IsLocalDefuser())
            _progress = (Time.Now - bomb.Fuse.DefuseStartTime) / Parameters.DefuseDuration;
        else if (IsInProgress || bomb.Fuse.IsLocalDefuser())
            Break(bomb);
    }

    /// <summary>
    /// A successful start takes two calls: the first sends the request, and a later tick enters
    /// Defusing once the Fuse names this player.
    /// </summary>
    private void Begin(BombManager bomb)
    {
        if (!bomb.Fuse.IsLocalDefuser())
        {
            bomb.Fuse.StartDefuse(Parameters.DefuseDistance, Parameters.DefuseDuration);
            return;
        }
        SetState(DefuseKitState.Defusing);
        _progress = 0;
    }

    private void Break(BombManager bomb)
    {
        // The answer may arrive after the button was released. Other players have already heard the start.
        SetState(DefuseKitState.Defusing);
        bomb.Fuse.BreakDefuse();
        SetState(DefuseKitState.None);
    }
}
