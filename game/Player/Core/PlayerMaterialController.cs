/*
 * Shows spawn protection by putting a temporary material on the character model.
 * OnCharacterBipedSet obtains that material, so it has to run before OnInstantiated applies it.
 * While the component is enabled, OnFrame waits for the protection to end or the view to become
 * first person, then restores the normal look.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Player;

/// <summary>Highlights players who are still protected after their spawn.</summary>
public sealed class PlayerMaterialController : Controller
{
    [Field]
    private Material _referenceUntouchableMaterial = null!;

    private PlayerController _player = null!;
    private Material? _untouchableMaterial;

    /// <summary>
    /// Judged at the timestamp of the player's network messages, not at the local frame time.
    /// </summary>
    private bool IsUntouchable => Player.IsUntouchable(_player.Network.MessageTimestamp);

    protected override void OnCreated() => Enabled = false;

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
    }

    public override void OnTeamAssigned(Team team)
    {
        base.OnTeamAssigned(team);
        Enabled = false;
    }

    public override void OnCharacterBipedSet(BipedMap bipedMap)
    {
        base.OnCharacterBipedSet(bipedMap);
        _untouchableMaterial = PlayerManager.Instance.GetUntouchableMaterial(_player.CharacterLodGroup, _referenceUntouchableMaterial);
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        if (!IsUntouchable)
            return;
        Enabled = true;
        _player.CharacterLodGroup.ApplyTemporaryMaterial(_untouchableMaterial!);
    }

    protected override void OnFrame()
    {
        if (IsFps || !IsUntouchable)
            Restore();
    }

    public override void OnReleased()
    {
        base.OnReleased();
        Restore();
    }

    /// <summary>
    /// OnReleased also comes here for players who were never highlighted.
    /// </summary>
    private void Restore()
    {
        _player.CharacterLodGroup.RestoreMaterial();
        Enabled = false;
    }
}
