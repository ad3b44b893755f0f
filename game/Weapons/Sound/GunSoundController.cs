using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Plays a gun's shots. Automatic fire is one continuous sound, which keeps its rhythm at every frame rate. Other guns play one sound for
/// each shot.
/// </summary>
public sealed class GunSoundController : WeaponSoundController
{
    /// <summary>The time between two checks whether a wall is in front of a player who fires, in seconds.</summary>
    private const float ObstructionInterval = 0.1f;

    /// <summary>How long a single shot can be heard, in seconds.</summary>
    private const float SingleShotTail = 1.5f;

    private GunSoundParameters _sounds = null!;
    private AudioEvent _fpsShot = null!;
    private AudioEvent _tpsShot = null!;
    private AudioEvent _shellsFalling = null!;
    private AudioEvent _fpsScope = null!;
    private AudioEvent _tpsScope = null!;
    private AudioEvent _empty = null!;
    private AudioInstance? _shot;
    private AudioInstance? _shells;
    private AudioInstance? _scope;
    private bool _isBurst;
    private Vector3 _lastShotPlace;
    private float _lastObstructionTime;

    /// <summary>The time of the last shot, by this client's clock.</summary>
    public float LastShotTime { get; private set; } = float.NegativeInfinity;
    public bool IsSilent => _sounds.IsSilent;
    public bool IsSingleShot => _sounds.IsFpsSingleShot;

    public override void Initialize(WeaponSetup setup)
    {
        base.Initialize(setup);
        _sounds = (GunSoundParameters)setup.SoundParameters;
        _fpsShot = Audio.GetEvent(_sounds.FpsShotEvent);
        _tpsShot = Audio.GetEvent(_sounds.TpsShotEvent);
        _shellsFalling = Audio.GetEvent(_sounds.ShellsEvent);
        _fpsScope = Audio.GetEvent(_sounds.FpsScopeEvent);
        _tpsScope = Audio.GetEvent(_sounds.TpsScopeEvent);
        _empty = Audio.GetEvent(_sounds.EmptyEvent);
    }

    public override void SetViewMode(ViewMode viewMode)
    {
        // Stop the sound, because it belongs to the previous view mode.
        StopShot();
        StopScope();
        base.SetViewMode(viewMode);
    }

    public override void Deactivate()
    {
        StopShot();
        StopScope();
        base.Deactivate();
    }

    protected override void OnDestroyed()
    {
        StopShot();
        StopScope();
    }

    /// <summary>Plays the sound of a shot. Call this for every shot.</summary>
    /// <param name="isLowAmmo">Whether the magazine is nearly empty, which changes the sound.</param>
    public void PlayShot(bool isLowAmmo)
    {
        (LastShotTime, _lastShotPlace) = (Time.Now, PlayerTransform.Position);
        if (!_isBurst)
            Begin();
        if (IsFps)
        {
            _shot!.Set(SoundParameters.CriticalAmmo, isLowAmmo ? 1 : 0);
            _shot.Set(SoundParameters.Room, Room);
            _shells?.Set(SoundParameters.Room, Room);
            return;
        }
        _shot!.SetPosition(_lastShotPlace, PlayerTransform.Forward);
        _shot.Set(SoundParameters.Enemy, EnemyValue);
        _shot.Set(SoundParameters.Room, Room);
    }

    private void Begin()
    {
        if (IsFps)
        {
            _shot = _fpsShot.Create();
            _shot.Set(SoundParameters.Room, Room);
        }
        else
        {
            _shot = CreateAt(_tpsShot, _lastShotPlace);
            _lastObstructionTime = Time.Now;
        }
        _shot.Start();
        _isBurst = !IsSingleShot;
        if (!_isBurst)
        {
            _shot.Release();
            return;
        }
        if (!IsFps)
            return;
        _shells = _shellsFalling.Create();
        _shells.Set(SoundParameters.Room, Room);
        _shells.Start();
    }

    /// <summary>Ends the sound of automatic fire.</summary>
    public void StopShot()
    {
        if (!_isBurst)
            return;
        _isBurst = false;
        End(ref _shot);
        End(ref _shells);
    }

    private static void End(ref AudioInstance? burst)
    {
        burst?.Set(SoundParameters.StopBurst, 1);
        burst?.Release();
        burst = null;
    }

    /// <summary>Plays the click of an empty gun.</summary>
    public void PlayEmpty()
    {
        var sound = _empty.Create();
        sound.Start();
        sound.Release();
    }

    /// <summary>Updates the obstruction by walls during long fire, because the player may move.</summary>
    protected override void OnFrame()
    {
        if (!_isBurst && !(IsSingleShot && Time.Now - LastShotTime < SingleShotTail) || _shot == null)
            return;
        if (Time.Now - _lastObstructionTime <= ObstructionInterval || IsFps)
            return;
        _lastObstructionTime = Time.Now;
        _shot.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(_lastShotPlace));
    }

    public void PlayScope()
    {
        if (_scope != null)
            return;
        _scope = IsFps ? _fpsScope.Create() : CreateAt(_tpsScope, PlayerTransform.Position);
        _scope.Set(SoundParameters.Room, Room);
        _scope.Start();
    }

    public void StopScope()
    {
        if (_scope == null)
            return;
        // Play the same sound in its version for the end of aiming.
        _scope.Set(SoundParameters.ScopeStop, 1);
        _scope.Start();
        _scope.Release();
        _scope = null;
    }
}
