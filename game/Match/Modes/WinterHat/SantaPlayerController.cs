using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>Shows the hat on the head of the player who wears it, and drops it when they die.</summary>
public sealed class SantaPlayerController : Controller, IPlayerHitHandler
{
    private PlayerController _player = null!;
    private SceneObject? _hat;

    private bool WearsHat => SantaClauseManager.IsNetworkReady && IsInstantiated && SantaClauseManager.Instance.IsSanta(Player);

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
    }

    public override void OnReleased()
    {
        // Players also lose the hat when they change the team or leave.
        if (SantaClauseManager.IsNetworkReady && IsMine)
            DropHat(Vector3.UnitY);
        if (_hat != null)
            _hat.SetActive(false);
        base.OnReleased();
    }

    public override void Tick()
    {
        // Players don't see the hat on their own head.
        var isShown = WearsHat && !IsFps && _player.Occlusion.State != OcclusionState.Invisible;
        if (isShown && _hat == null)
            _hat = CreateHat();
        if (_hat != null && _hat.ActiveSelf != isShown)
            _hat.SetActive(isShown);
    }

    private SceneObject CreateHat()
    {
        var settings = SantaClauseManager.Instance.Settings;
        var hat = Clone(settings.HatModel, _player.CharacterBiped.Head);
        hat.Transform.SetLocal(settings.HeadOffset, Maths.Euler(settings.HeadRotation));
        return hat;
    }

    public void OnHitReceived(HitEvent hit)
    {
        if (hit.Victim.IsDead() && hit.Victim.IsLocal)
            DropHat(hit.HitData.direction + Vector3.UnitY);
    }

    public void OnHitDealt() { }

    private void DropHat(Vector3 push)
    {
        if (WearsHat)
            SantaClauseManager.Instance.ReportSantaDied(_player.MainCameraHolder.Position, Quaternion.Identity, push);
    }
}
