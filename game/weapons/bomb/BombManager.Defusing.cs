using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>How the planted bomb ends: somebody defuses it, or it explodes.</summary>
public sealed partial class BombManager
{
    // ---- defusing ----

    public bool CanDefuse(float distance)
    {
        if (_weaponry == null)
            throw new InvalidOperationException("Weaponry is null");
        return IsPlanted() && !_isDone && Vector3.Distance(_weaponry.CameraPosition, GetBombPosition()) <= distance;
    }

    public bool IsLocalDefuser() => _weaponry != null && _weaponry.ViewId == _defuserViewId;

    /// <summary>Somebody defuses it who lives and is still here.</summary>
    public bool IsDefuserActive()
    {
        if (_defuserViewId == NoPlayer)
            return false;
        var view = PhotonView.Find(_defuserViewId);
        return view != null && view.owner is { IsInactive: false } defuser && !defuser.IsDead();
    }

    /// <summary>Asks the room to start. The room decides who was first.</summary>
    public void StartDefuse(float distance, float duration)
    {
        if (IsRequestPending || !CanDefuse(distance) || IsDefuserActive())
            return;
        IsRequestPending = true;
        Send(nameof(StartDefuseViaServer), _weaponry!.ViewId, _defuserViewId, duration);
    }

    public void BreakDefuse()
    {
        if (IsRequestPending)
            return;
        IsRequestPending = true;
        Send(nameof(BreakDefuseViaServer), _weaponry!.ViewId);
    }

    [RemoteCall]
    private void StartDefuseViaServer(int defuserViewId, int expectedDefuserViewId, float duration, PhotonMessageInfo info)
    {
        if (!IsOwn(defuserViewId, info))
            return;
        if (IsLocalSender(info))
        {
            IsRequestPending = false;
            _listener?.OnLocalDefuseStarted();
        }
        if (!IsPlanted())
            throw new InvalidOperationException("Bomb is not planted");
        // Somebody else was faster.
        if (expectedDefuserViewId != _defuserViewId || !info.replayed && IsDefuserActive())
            return;
        duration = Math.Max(duration, ShortestDefuse);
        (_defuserViewId, _defuseDuration) = (defuserViewId, duration);
        (DefuseStartTimestamp, DefuseStartTime) = (info.timestamp, LocalTimeOf(info.timestamp));
    }

    [RemoteCall]
    private void BreakDefuseViaServer(int defuserViewId, PhotonMessageInfo info)
    {
        if (!IsOwn(defuserViewId, info))
            return;
        if (defuserViewId == _defuserViewId)
            _defuserViewId = NoPlayer;
        if (IsLocalSender(info))
            IsRequestPending = false;
    }

    // ---- the end ----

    protected override void OnFrame()
    {
        if (_doneSent || _isDone || !IsPlanted())
            return;
        var detonation = _plantedBomb.PlantTime + _bombParameters.DetonationDuration;
        var defused = DefuseStartTime + _defuseDuration;
        if (_defuserViewId != NoPlayer && defused <= Time.Now && IsDefuserActive())
            SendDone(detonation > defused, detonation - defused);
        else if (detonation <= Time.Now)
            SendDone(false, 0);
    }

    private void SendDone(bool defused, float timeLeft)
    {
        _doneSent = true;
        Send(nameof(DoneViaServer), defused, defused ? GetOwnerId(_defuserViewId) : 0, timeLeft);
    }

    /// <summary>Every client says how it ended; the first word counts.</summary>
    [RemoteCall]
    private void DoneViaServer(bool defused, int defuserActorId, float timeLeft, PhotonMessageInfo info)
    {
        if (_isDone || !IsPlanted())
            return;
        if (!(defused ? CanBeDefused(defuserActorId, info) : info.timestamp >= DetonationTimestamp - ClockTolerance))
        {
            // The clocks differ a little: a client that was too early sends it again.
            _doneSent &= !IsLocalSender(info);
            return;
        }
        (_isDone, IsDefused) = (true, defused);
        if (defused)
        {
            _plantedBomb.Defuse();
            Defuser = PhotonPlayer.Find(defuserActorId);
            _listener?.OnBombDefused(Defuser, timeLeft);
            return;
        }
        _plantedBomb.Explode(isOver: info.replayed);
        _listener?.OnBombExploded(Planter);
        // Players who join later were not there.
        if (info.replayed)
            return;
        if (PlayerMainCamera.HasInstance)
            PlayerMainCamera.Instance.PlayBombExplosionShake();
        if (_weaponry != null && !_weaponry.Player.IsDead())
            ApplyExplosionDamage();
    }

    /// <summary>On the room's clock, unless somebody defuses it before.</summary>
    private double DetonationTimestamp => PlantTimestamp + _bombParameters.DetonationDuration;

    /// <summary>The player has been at it for long enough, lived to the end of it, and it was not too late.</summary>
    private bool CanBeDefused(int defuserActorId, PhotonMessageInfo info)
    {
        var end = DefuseStartTimestamp + _defuseDuration;
        if (_defuserViewId == NoPlayer || GetOwnerId(_defuserViewId) != defuserActorId || end > DetonationTimestamp + ClockTolerance)
            return false;
        // Players who join later have not seen the death.
        var hasDied =
            !info.replayed && PhotonPlayer.Find(defuserActorId) is { } defuser && defuser.IsDead() && defuser.GetDeathTime() < end;
        return !hasDied && info.timestamp >= end - ClockTolerance;
    }

    /// <summary>To the local player; each client looks after its own.</summary>
    private void ApplyExplosionDamage()
    {
        var way = _weaponry!.Transform.Position - GetBombPosition();
        var distance = way.Length();
        if (distance > _bombParameters.DamageRadius)
            return;
        var part = distance / _bombParameters.DamageRadius;
        var factor = _bombParameters.DamageCurve.Evaluate(part);
        var hit = new BulletHitData
        {
            bone = BipedBone.Spine2,
            damage = (int)(factor * _bombParameters.Damage),
            impulse = factor * _bombParameters.Impulse,
            armorPenetration = _bombParameters.ArmorPenetrationCurve.Evaluate(part) * 100,
        };
        _hitController!.ApplyDamage(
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
