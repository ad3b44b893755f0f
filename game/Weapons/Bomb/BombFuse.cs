using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The last seconds of the planted bomb: a guard defuses it, or it explodes.</summary>
public sealed class BombFuse : PhotonBehavior
{
    private const int NoPlayer = -1;

    /// <summary>Seconds by which a client's clock may be ahead of the room's.</summary>
    private const double ClockTolerance = 0.5;

    /// <summary>Seconds of a defusal with the best kit.</summary>
    private const float ShortestDefuse = 5;

    /// <summary>In metres. No kit reaches farther.</summary>
    private const float DefuseDistance = 2;

    private BombManager _bomb = null!;
    private BombParameters _parameters = null!;
    private PlantedBombController _plantedBomb = null!;
    private int _defuserViewId = NoPlayer;
    private float _defuseDuration;
    private bool _doneSent;
    private bool _isDone;

    /// <summary>The local player has begun or ended a defuse, and the room has not answered yet.</summary>
    public bool IsRequestPending { get; private set; }

    /// <summary>Seconds on the room's clock.</summary>
    public double DefuseStartTimestamp { get; private set; }

    /// <summary>Seconds on this client's clock.</summary>
    public float DefuseStartTime { get; private set; }
    public bool IsDefused { get; private set; }
    public PhotonPlayer? Defuser { get; private set; }

    private WeaponryController? Weaponry => _bomb.LocalWeaponry;

    internal void Begin(BombManager bomb, BombParameters parameters, PlantedBombController plantedBomb) =>
        (_bomb, _parameters, _plantedBomb) = (bomb, parameters, plantedBomb);

    internal void End()
    {
        _defuserViewId = NoPlayer;
        _doneSent = _isDone = IsDefused = IsRequestPending = false;
    }

    public bool IsDetonated() => _isDone && !IsDefused;

    /// <summary>Seconds on the room's clock. Fails if the bomb has not exploded.</summary>
    public double GetDetonationTime() => IsDetonated() ? DetonationTimestamp : throw new InvalidOperationException("Bomb is not detonated");

    /// <summary>Seconds on the room's clock. Fails if nobody has defused the bomb.</summary>
    public double GetDefuseEndTime() =>
        _isDone && IsDefused ? DefuseStartTimestamp + _defuseDuration : throw new InvalidOperationException("Bomb is not defused");

    public bool CanDefuse(float distance)
    {
        if (Weaponry == null)
            throw new InvalidOperationException("Weaponry is null");
        return _bomb.IsPlanted() && !_isDone && Vector3.Distance(Weaponry.CameraPosition, _bomb.GetBombPosition()) <= distance;
    }

    public bool IsLocalDefuser() => Weaponry != null && Weaponry.ViewId == _defuserViewId;

    /// <summary>Somebody is defusing the bomb, alive and in the room.</summary>
    public bool IsDefuserActive() => CarrierWatch.IsInPlay(PhotonView.Find(_defuserViewId));

    /// <summary>Whether somebody defuses the bomb and will be done before it explodes, unless they are stopped.</summary>
    public bool IsInTime => IsDefuserActive() && DefuseStartTimestamp + _defuseDuration < DetonationTimestamp;

    /// <summary>Asks the room to start. The room decides who was first.</summary>
    public void StartDefuse(float distance, float duration)
    {
        if (IsRequestPending || !CanDefuse(distance) || IsDefuserActive())
            return;
        IsRequestPending = true;
        _bomb.Send(nameof(StartDefuseViaServer), Weaponry!.ViewId, _defuserViewId, duration);
    }

    public void BreakDefuse()
    {
        if (IsRequestPending)
            return;
        IsRequestPending = true;
        _bomb.Send(nameof(BreakDefuseViaServer), Weaponry!.ViewId);
    }

    [RemoteCall(Caller.Owner, nameof(defuserViewId))]
    private bool StartDefuseViaServer(int defuserViewId, int expectedDefuserViewId, float duration, PhotonMessageInfo info)
    {
        if (IsLocalSender(info))
        {
            IsRequestPending = false;
            _bomb.Listener?.OnLocalDefuseStarted();
        }
        if (!_bomb.IsPlanted())
            throw new InvalidOperationException("Bomb is not planted");
        // Somebody else was faster.
        if (expectedDefuserViewId != _defuserViewId || !info.replayed && IsDefuserActive())
            return false;
        if (!_bomb.IsFromLiving(Team.Ct, info) || !info.IsFromNear(_bomb.GetBombPosition(), DefuseDistance))
            return false;
        duration = Math.Max(duration, ShortestDefuse);
        (_defuserViewId, _defuseDuration) = (defuserViewId, duration);
        (DefuseStartTimestamp, DefuseStartTime) = (info.timestamp, BombManager.LocalTimeOf(info.timestamp));
        return true;
    }

    [RemoteCall(Caller.Owner, nameof(defuserViewId))]
    private void BreakDefuseViaServer(int defuserViewId, PhotonMessageInfo info)
    {
        if (defuserViewId == _defuserViewId)
            _defuserViewId = NoPlayer;
        if (IsLocalSender(info))
            IsRequestPending = false;
    }

    protected override void OnFrame()
    {
        if (_doneSent || _isDone || !_bomb.IsPlanted())
            return;
        var detonation = _plantedBomb.PlantTime + _parameters.DetonationDuration;
        var defused = DefuseStartTime + _defuseDuration;
        if (_defuserViewId != NoPlayer && defused <= Time.Now && IsDefuserActive())
            SendDone(detonation > defused, detonation - defused);
        else if (detonation <= Time.Now)
            SendDone(false, 0);
    }

    private void SendDone(bool defused, float timeLeft)
    {
        _doneSent = true;
        _bomb.Send(nameof(DoneViaServer), defused, defused ? GetOwnerId(_defuserViewId) : 0, timeLeft);
    }

    /// <summary>Every client reports the end of the bomb. The first report counts.</summary>
    [RemoteCall(Caller.Anybody)]
    private bool DoneViaServer(bool defused, int defuserActorId, float timeLeft, PhotonMessageInfo info)
    {
        if (_isDone || !_bomb.IsPlanted())
            return false;
        if (!(defused ? CanBeDefused(defuserActorId, info) : info.timestamp >= DetonationTimestamp - ClockTolerance))
        {
            // The clocks of clients differ a little. A client that was too early reports again.
            _doneSent &= !IsLocalSender(info);
            return false;
        }
        (_isDone, IsDefused) = (true, defused);
        // Players who return after a restart of the game already have their reward.
        var listener = info.replayed ? null : _bomb.Listener;
        if (defused)
        {
            _plantedBomb.Defuse();
            Defuser = PhotonPlayer.Find(defuserActorId);
            listener?.OnBombDefused(Defuser, timeLeft);
            return true;
        }
        var isOver = !info.HasJustHappened();
        _plantedBomb.Explode(isOver);
        listener?.OnBombExploded(_bomb.Planter);
        // Players who join or return later do not feel the explosion.
        if (isOver)
            return true;
        if (PlayerMainCamera.HasInstance)
            PlayerMainCamera.Instance.PlayBombExplosionShake();
        if (Weaponry != null && !Weaponry.Player.IsDead())
            ApplyExplosionDamage();
        return true;
    }

    /// <summary>On the room's clock, if nobody defuses the bomb before.</summary>
    private double DetonationTimestamp => _bomb.PlantTimestamp + _parameters.DetonationDuration;

    /// <summary>The player has worked long enough, was alive at the end, and the bomb had not exploded yet.</summary>
    private bool CanBeDefused(int defuserActorId, PhotonMessageInfo info)
    {
        var end = DefuseStartTimestamp + _defuseDuration;
        if (_defuserViewId == NoPlayer || GetOwnerId(_defuserViewId) != defuserActorId || end > DetonationTimestamp + ClockTolerance)
            return false;
        // Players who join later do not know of the death.
        var hasDied =
            !info.replayed && PhotonPlayer.Find(defuserActorId) is { } defuser && defuser.IsDead() && defuser.GetDeathTime() < end;
        return !hasDied && info.timestamp >= end - ClockTolerance;
    }

    /// <summary>Each client hurts only its own player.</summary>
    private void ApplyExplosionDamage()
    {
        var way = Weaponry!.Transform.Position - _bomb.GetBombPosition();
        var distance = way.Length();
        if (distance > _parameters.DamageRadius)
            return;
        var part = distance / _parameters.DamageRadius;
        var factor = _parameters.DamageCurve.Evaluate(part);
        var hit = new BulletHitData
        {
            bone = BipedBone.Spine2,
            damage = (int)(factor * _parameters.Damage),
            impulse = factor * _parameters.Impulse,
            armorPenetration = _parameters.ArmorPenetrationCurve.Evaluate(part) * 100,
        };
        _bomb.LocalHit!.ApplyDamage(
            new NetworkMessage
            {
                weaponId = WeaponId.Bomb,
                direction = Maths.Normalize(way),
                hits = [hit],
            },
            null
        );
    }
}
