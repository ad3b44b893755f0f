/*
 * Registers a factory under an asset path for each kind of data that can be derived from a
 * weapon's id. The constructor walks through all ids and picks the factories by kind: guns get
 * parameters and sounds, knives get sounds and, except for the default one, cloned parameters.
 * Sound events are only composed as names, so the folder and event names here must match those of
 * the sound bank.
 */
using Korvanth.Engine.Sounds;
using Korvanth.Workshop;
using GunSounds = Korvanth.Workshop.Sounds.Gun;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Creates assets of weapons from other data: a gun's parameters ("Weapons/AKR/AKR") from the table of guns, animations ("…_Anim") from the
/// way it is held, and sounds ("…_Sound") from their names. All knives share the parameters of the default one.
/// </summary>
public sealed class WeaponAssets : ComputedAssets
{
    private const string Sounds = "event:/Weapons/";

    public WeaponAssets()
    {
        // The id and path are new variables in each turn of the loop, so every lambda keeps its
        // own pair.
        foreach (var id in Enum.GetValues<WeaponId>())
        {
            var path = WeaponResources.GetBasePath(id);
            if (id is not (WeaponId.Vest or WeaponId.VestAndHelmet))
                Add($"{path}_Anim", () => WeaponMoves.Of(id));
            if (id.IsGun())
            {
                Add(path, () => GunParameters.Of(id));
                Add($"{path}_Sound", () => SoundsOfGun(id));
            }
            if (!id.IsKnife())
                continue;
            Add($"{path}_Sound", () => SoundsOfKnife(id));
            // The default knife is the source that LikeKnife copies, so it is not derived here.
            if (id != WeaponId.Knife)
                Add(path, () => LikeKnife(id));
        }
    }

    private static KnifeParameters LikeKnife(WeaponId id)
    {
        // Work on a clone, because Rename would otherwise change the default knife itself.
        var knife = EngineObject.Clone((KnifeParameters)WeaponResources.LoadParameters(WeaponId.Knife));
        knife.Rename(id, id.ToString().Replace(nameof(WeaponId.Knife), ""));
        return knife;
    }

    /// <summary>
    /// Both hit events share one swing sound. The impact sound stays empty and the hearing
    /// distances keep their defaults of 22 and 14 metres.
    /// </summary>
    private static KnifeSoundParameters SoundsOfKnife(WeaponId id) =>
        new()
        {
            EventSounds = [Heard(WeaponEventType.Hit1, id, "Swing"), Heard(WeaponEventType.Hit2, id, "Swing")],
            FpsDeploySoundEvent = $"{Sounds}{id}/Draw",
            TpsDeploySoundEvent = $"{Sounds}{id}/DrawAround",
            HitSoundsEnabled = true,
            FpsHitSound = new($"{Sounds}{id}/Body", $"{Sounds}{id}/Head"),
            TpsHitSound = new($"{Sounds}{id}/BodyAround", $"{Sounds}{id}/HeadAround"),
        };

    private static GunSoundParameters SoundsOfGun(WeaponId id)
    {
        var path = Sounds + id;
        // The row only tells whether the gun fires single shots and is silenced. First throws if
        // no recipe has exactly this path, so each gun needs a row in the table.
        var gun = ResourceLoader
            .Load<SoundTable>("Sounds/Weapons")
            .Rows.Select(row => row.Recipe)
            .OfType<GunSounds>()
            .First(g => g.Path == path);
        // Single-shot guns get no shells event, which fits GunSoundController: it starts falling
        // shells only for automatic fire.
        return new()
        {
            EventSounds =
            [
                Heard(WeaponEventType.MagazineOut, id, "MagazineOut"),
                Heard(WeaponEventType.MagazineIn, id, "MagazineIn"),
                Heard(WeaponEventType.GunLock1, id, "BoltBack"),
                Heard(WeaponEventType.GunLock2, id, "BoltHome"),
                Heard(WeaponEventType.GunLock3, id, "BoltHome"),
            ],
            FpsDeploySoundEvent = path + "/Draw",
            TpsDeploySoundEvent = path + "/DrawAround",
            FpsShotEvent = path + "/Shot",
            TpsShotEvent = path + "/ShotAround",
            ShellsEvent = gun.Single ? "" : path + "/Shells",
            FpsScopeEvent = path + "/Aim",
            TpsScopeEvent = path + "/AimAround",
            EmptyEvent = path + "/Empty",
            IsFpsSingleShot = gun.Single,
            IsSilent = gun.Silenced,
        };
    }

    /// <summary>
    /// The sound for others has the same name plus "Around": "Swing" of the id Knife gives
    /// "event:/Weapons/Knife/Swing" and "event:/Weapons/Knife/SwingAround".
    /// </summary>
    private static WeaponEventSound Heard(WeaponEventType moment, WeaponId id, string sound) =>
        new(moment, $"{Sounds}{id}/{sound}", $"{Sounds}{id}/{sound}Around");
}
