/*
 * Keeps a pooled pumpkin on a player's head from instantiation until death or release. _pumpkin is
 * null while none is worn, and TakeOff is the way back to the pool in both cases. Changes of view
 * mode and occlusion only call ShowPumpkin, which works out the visibility afresh.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.Pumpkins;

/// <summary>Puts a pumpkin in the team's colour on a player's head. It falls off when the player dies.</summary>
public sealed class PumpkinPlayerController : Controller, IPlayerHitHandler, IOcclusionHandler, ISoundParametersModifier
{
    private const float RollSpeed = 5;
    private const float RollSeconds = 6;

    private PlayerController _player = null!;
    private SceneObject? _pumpkin;

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        // Returns a pumpkin left from earlier use, which the pool would lose if the field were
        // just overwritten.
        TakeOff();
        _pumpkin = PumpkinManager.Instance.Pool.Take(Team);
        // Take has set the local position and rotation for a head, and keepWorld: false keeps them
        // relative to the new parent.
        _pumpkin.Transform.SetParent(_player.CharacterBiped.Head, keepWorld: false);
        ShowPumpkin();
    }

    public override void OnReleased()
    {
        TakeOff();
        base.OnReleased();
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        ShowPumpkin();
    }

    public void OnHitReceived(HitEvent hit)
    {
        // TakeOff clears _pumpkin, so another hit on a dead player does not drop a second one.
        if (!hit.Victim.IsDead() || _pumpkin == null)
            return;
        // The falling pumpkin is a separate clone that is destroyed after RollSeconds, so the worn
        // one can go back to the pool at once.
        var loose = Clone(ResourceLoader.Load<SceneObject>("Match/Pumpkins/Loose"));
        (loose.Transform.Position, loose.Transform.Rotation) = (_pumpkin.Transform.Position, _pumpkin.Transform.Rotation);
        loose.GetComponent<Body>()!.Velocity = hit.HitData.direction * RollSpeed;
        var roll = loose.Transform;
        roll.After(RollSeconds, () => Destroy(roll.SceneObject));
        TakeOff();
    }

    public void OnHitDealt() { }

    /// <summary>Nobody cries under a pumpkin.</summary>
    void ISoundParametersModifier.ModifySoundParameters(ref PlayerSoundParameters parameters) =>
        parameters.tpsDeathSound = "event:/SERVICE_Silence";

    public void OnVisible() => ShowPumpkin();

    public void OnVisibleLate() { }

    public void OnInvisible() => ShowPumpkin();

    /// <summary>Shows the pumpkin to everybody except the player who wears it.</summary>
    private void ShowPumpkin()
    {
        if (_pumpkin != null)
            _pumpkin.SetActive(!IsFps && _player.Occlusion.State != OcclusionState.Invisible);
    }

    private void TakeOff()
    {
        // Without the manager there is no pool to return to, and only the reference is dropped.
        if (_pumpkin != null && PumpkinManager.HasInstance)
            PumpkinManager.Instance.Pool.Return(_pumpkin);
        _pumpkin = null;
    }
}
