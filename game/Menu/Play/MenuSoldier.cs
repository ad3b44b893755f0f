using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>A character on the menu's terrace that wears what the player has equipped, as they will look in the next match.</summary>
public sealed class MenuSoldier : Component
{
    /// <summary>The same character with a quarter of the triangles, for computers without a graphics card.</summary>
    private const int LightLevel = 4;

    /// <summary>The name of the character model, such as "Guard" or "Raider".</summary>
    [Field]
    private string _character = "";

    [Field]
    private string _skin = "";

    /// <summary>The team whose equipment the character carries.</summary>
    [Field]
    private Team _team = Team.Ct;

    /// <summary>The weapon of a player who has no gun skin equipped.</summary>
    [Field]
    private WeaponId _weapon = WeaponId.AKR;

    private bool _isOwn = true;
    private Animator _animator = null!;
    private SceneObject? _gun;
    private (WeaponId Weapon, InventoryId Skin, InventoryId Gloves)? _shown;
    private bool _isEquipping;
    private MenuGloves _gloves = null!;

    /// <summary>True if this is the local player. Other party members carry the default equipment.</summary>
    public bool IsOwn
    {
        set
        {
            if (_isOwn == value)
                return;
            _isOwn = value;
            if (SceneObject.Active)
                ShowEquipment();
        }
    }

    protected override void OnCreated()
    {
        var body = Clone(ResourceLoader.Load<SceneObject>(PlayerAssets.CharacterModel), Transform);
        var look = body.GetComponentInChildren<SkinnedRenderer>()!;
        look.Mesh = PlayerAssets.LoadCharacterMesh(_character, _skin, Quality.Level == QualityLevel.Low ? LightLevel : 0);
        look.Material = PlayerAssets.LoadCharacterMaterial(_character, _skin, shaderDetail: 3);
        _animator = body.AddComponent<Animator>();
        _animator.KeepState = true;
        _animator.Skeleton = Assets.Load<Skeleton>(PlayerAssets.CharacterSkeleton);
        _animator.Graph = Assets.Load<AnimatorGraph>("Menu/Play/Stand");
        _gloves = new MenuGloves(body);
    }

    protected override void OnEnabled()
    {
        if (!InventoryManager.HasInstance)
            return;
        InventoryManager.Instance.EquipmentChanged += ShowEquipment;
        ShowEquipment();
    }

    protected override void OnDisabled()
    {
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.EquipmentChanged -= ShowEquipment;
        // The weapon had not been loaded yet. It has to be loaded when the character returns.
        if (_isEquipping)
            _shown = null;
    }

    private void ShowEquipment()
    {
        var inventory = InventoryManager.Instance;
        // The player shows their most valuable gun.
        var finest = inventory
            .GetEquippedSkins()
            .GetTeamSkins(_team)!
            .Values.Select(skin => skin.Definition)
            .Where(skin => skin.WeaponId.GetSlot() == 1)
            .MaxBy(skin => inventory.GetSkinValue((int)skin.Id));
        if (!_isOwn)
            finest = null;
        var gloves = _isOwn ? inventory.GetEquippedGloves()[_team] : InventoryId.None;
        var wanted = (finest?.WeaponId ?? _weapon, finest?.Id ?? InventoryId.None, gloves);
        if (_shown == wanted)
            return;
        _shown = wanted;
        StopAllRoutines();
        StartRoutine(Equip(wanted.Item1, finest, wanted.Item3));
    }

    private IEnumerator Equip(WeaponId weapon, SkinDefinition? skin, InventoryId gloves)
    {
        _isEquipping = true;
        // The old gun stays visible until the new one has been loaded.
        var paint = ResourceLoader.LoadAsync<Material>((skin?.BasePath ?? WeaponResources.GetBasePath(weapon)) + ItemResources.Fineness(3));
        yield return paint;
        if (_gun != null)
            Destroy(_gun);
        var hand = GetComponentsInChildren<Transform>(inactive: true).First(bone => bone.Name == BipedMap.RightHandNaming);
        _gun = Clone(ResourceLoader.Load<SceneObject>(WeaponResources.GetBasePath(weapon) + AssetNames.Model), hand);
        foreach (var part in _gun.GetComponentsInChildren<MeshRenderer>(inactive: true))
            part.Material = paint.Result;
        _gun.AddComponent<Animator>().Graph = Assets.Load<AnimatorGraph>(PlayerAssets.WeaponMoves);
        _animator.Play("AtEase_" + weapon, 1);
        yield return _gloves.Wear(gloves, weapon);
        _isEquipping = false;
    }
}
