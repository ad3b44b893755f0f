using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Plays a weapon's sounds: without direction for the player who holds it, at the weapon for everybody else. Walls and teams change the
/// sound.
/// </summary>
public class WeaponSoundController : Inventory.Controller
{
    /// <summary>The distance at which the weapon's sounds can be heard, in metres.</summary>
    private const float Reach = 20;

    private readonly Dictionary<WeaponEventType, AudioEvent> _fpsEvents = [];
    private readonly Dictionary<WeaponEventType, AudioEvent> _tpsEvents = [];
    private AudioEvent _fpsDeploy = null!;
    private AudioEvent _tpsDeploy = null!;

    public override void Initialize(WeaponSetup setup)
    {
        base.Initialize(setup);
        var sounds = setup.SoundParameters;
        foreach (var row in sounds.EventSounds)
        {
            _fpsEvents[row.EventType] = Audio.GetEvent(row.FpsSoundEvent);
            _tpsEvents[row.EventType] = Audio.GetEvent(row.TpsSoundEvent);
        }
        _fpsDeploy = Audio.GetEvent(sounds.FpsDeploySoundEvent);
        _tpsDeploy = Audio.GetEvent(sounds.TpsDeploySoundEvent);
    }

    /// <summary>Plays the sound of taking out the weapon.</summary>
    public override void Take()
    {
        base.Take();
        if (IsFps)
            Play(_fpsDeploy);
        else if (!IsTooFar)
            PlayAt(_tpsDeploy);
    }

    /// <summary>Plays the sound of an animation event, if the weapon has one for it.</summary>
    public void PlayEventSound(WeaponEventType eventType)
    {
        if (!ShouldPlay(eventType))
            return;
        if (IsFps)
        {
            if (_fpsEvents.TryGetValue(eventType, out var own))
                Play(own);
        }
        else if (_tpsEvents.TryGetValue(eventType, out var around) && !IsTooFar)
            PlayAt(around);
    }

    /// <summary>Whether the sound can be heard. Loud sounds cover quiet ones.</summary>
    public virtual bool ShouldPlay(WeaponEventType eventType) => !HasPlayer || IsFps || PlayerSound.IsAudible;

    private void Play(AudioEvent what)
    {
        var sound = what.Create();
        sound.Set(SoundParameters.Room, Room);
        sound.Start();
        sound.Release();
    }

    private void PlayAt(AudioEvent what)
    {
        var sound = CreateAt(what, PlayerTransform.Position);
        sound.Start();
        sound.Release();
    }

    /// <summary>Creates a sound at the player who carries the weapon, without starting it.</summary>
    protected AudioInstance CreateAt(AudioEvent what, Vector3 place)
    {
        var sound = what.Create();
        sound.SetPosition(place, PlayerTransform.Forward);
        sound.Set(SoundParameters.Enemy, EnemyValue);
        sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(place));
        sound.Set(SoundParameters.Room, Room);
        return sound;
    }

    private PlayerSoundController PlayerSound => Player.GetController<PlayerSoundController>();

    /// <summary>The amount of reverberation.</summary>
    protected float Room => HasPlayer ? PlayerSound.Room : 0;

    /// <summary>A parameter of the sounds: 0 for the local player's team, otherwise 1.</summary>
    public float EnemyValue => HasPlayer && Player.Team == PhotonNetwork.player.GetTeam() ? 0 : 1;

    /// <summary>A parameter of the sounds: 2 if the local player uses the weapon, 0 for a teammate, 1 for an enemy.</summary>
    public float ImpactRelation => HasPlayer && Player.IsMine ? 2 : EnemyValue;

    private bool IsTooFar => !PlayerMainCamera.HasInstance || !PlayerMainCamera.Instance.IsWithin(PlayerTransform.Position, Reach);
}

public sealed class KnifeSoundController : WeaponSoundController;
