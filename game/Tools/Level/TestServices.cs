/*
 * Prepares a level for the level test in three steps that build on each other. Init sets up the
 * local managers from the level definition, RegisterNetworkObjects hands the network layer a pool
 * with the networked managers, and Spawn brings those managers up with the weapon parameters that
 * Init made available. CreateMarkers adds the on-screen markers, and Respawn clears the field
 * between rounds. The bomb flag decides in registering, spawning and respawning alike, so a level
 * without a bomb never touches BombManager.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>The match services that a level needs in the level test.</summary>
public sealed class TestServices(LevelDefinition level, byte maxTeamSize, bool hasBomb)
{
    /// <summary>Bodies stay until the next reset, so that a developer can look at them.</summary>
    private readonly RagdollSettings _ragdolls = new() { AutoRelease = false, ReleaseLocalKills = false };

    /// <summary>
    /// Set by the first Spawn and never cleared, so a repeated Spawn doesn't add a second trigger
    /// to each weapon.
    /// </summary>
    private bool _areWeaponsMarked;

    public void Init(Camera mainCamera, EquipSkin[] skins, bool infiniteMagazine)
    {
        (Layers.UseBulletLayer, Layers.UseDynamicOcclusionLayer) = (level.UseBulletLayer, level.UseDynamicOcclusion);
        WeaponManager.Instance.InitWithAllWeapons();
        WeaponManager.Instance.infiniteMagazine = infiniteMagazine;
        GlovesManager.EnsureCreated();
        WeaponMaterialManager.Instance.SetEquippedSkins(new EquippedSkins(skins.Select(skin => skin.Make())));
        // Both teams get the same size, and the ragdolls below are set up with the same characters
        // and size.
        PlayerManager.Instance.Init(level.CtArms, level.CtCharacters, maxTeamSize, level.TrArms, level.TrCharacters, maxTeamSize);
        HitManager.Instance.Initialize(friendlyFire: true);
        RagdollManager.Instance.Init(level.CtCharacters, level.TrCharacters, maxTeamSize, _ragdolls);
        EffectsInitializer.InitializeAll(mainCamera);
    }

    public static IEnumerator CreateMarkers(Transform canvas, Camera mainCamera)
    {
        // The controls must exist before the next statement uses their instance.
        yield return MarkerControls.Create(canvas);
        MarkerControls.Instance!.Initialize(
            [new PlayerMarkerPresenter(), new WeaponMarkerPresenter(), new ObjectMarkerPresenter()],
            mainCamera
        );
    }

    public void RegisterNetworkObjects()
    {
        var pool = new Player.NetworkObjectPool();
        pool.RegisterSingleton<WeaponDropManager>();
        pool.RegisterSingleton<GrenadeManager>();
        if (hasBomb)
            pool.RegisterSingleton<BombManager>();
        PhotonNetwork.ObjectPool = pool;
    }

    public IEnumerator Spawn()
    {
        var weapons = WeaponManager.Instance.GetAllWeaponParameters();
        yield return WeaponDropManager.Spawn(weapons);
        // Needs the instance of WeaponDropManager, so it has to follow the yield above.
        MarkWeapons();
        if (hasBomb)
            yield return BombManager.Spawn([BombManager.ForEverybody]);
        yield return GrenadeManager.Spawn(weapons);
    }

    /// <summary>Players take the weapon whose marker they look at.</summary>
    private void MarkWeapons()
    {
        // The weapons outlive a lost connection.
        if (_areWeaponsMarked)
            return;
        _areWeaponsMarked = true;
        WeaponDropManager.Instance.AddComponentToAll<WeaponMarkerTrigger>();
        WeaponDropManager.Instance.FindMarked = WeaponMarkerTrigger.FindHighlighted;
    }

    /// <summary>Removes dropped weapons and grenades. Only the master client can do this.</summary>
    public void Respawn()
    {
        WeaponDropManager.Instance.Respawn();
        if (hasBomb)
            BombManager.Instance.Respawn();
        GrenadeManager.Instance.Respawn();
    }
}
