using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>Who has killed whom, and who has helped. Every client finds out for itself, and writes down what concerns its own player.</summary>
public abstract partial class GameController
{
    /// <summary>Who has done at least that much to somebody has helped to kill him.</summary>
    public const int AssistMinDamage = 41;

    protected virtual void RegisterHitListener() => HitManager.Instance.AddListener(this);

    public virtual void OnHitEvent(HitEvent hit)
    {
        var (shooter, victim) = (hit.Shooter, hit.Victim);
        victim.AddHitDamage(shooter, hit.Damage);
        if (shooter.IsLocal)
            OnLocalPlayerHit(hit);
        if (!victim.IsDead())
            return;

        var taken = victim.GetHitDamage(shooter);
        var given = shooter.GetHitDamage(GetLocalPlayer());
        var helper = victim.GetAssistsPlayer(shooter, AssistMinDamage);
        KillFeedView.AddKill(shooter, helper, victim, hit.Weapon, hit.Headshot, hit.Penetrated);
        if (shooter.IsLocal)
        {
            OnLocalPlayerKilled(hit);
            PlayerKilledEvent.Raise(hit);
        }
        else
            OnRemotePlayerKilled(hit);
        if (helper is { IsLocal: true })
        {
            OnLocalPlayerAssist(hit);
            PlayerAssistEvent.Raise(hit);
        }
        else if (helper is not null)
            OnRemotePlayerAssist(hit);
        if (victim.IsLocal)
        {
            OnLocalPlayerDied(hit, taken, given);
            PlayerWasKilledEvent.Raise(hit);
            LocalPlayerDeadEvent.Raise(hit);
        }
        else
            OnRemotePlayerDied(hit, taken, given);
    }

    public virtual void OnSuicideEvent(PhotonPlayer player)
    {
        if (!player.IsLocal)
            return;
        if (PlayerManager.Instance.IsLostLifeEnding)
            _deathRoutine = StartRoutine(CreateSuicideRoutine());
        else
            OnLocalSuicide();
    }

    protected virtual void OnLocalPlayerHit(HitEvent hit) { }

    /// <summary>The local player HAS KILLED somebody.</summary>
    protected virtual void OnLocalPlayerKilled(HitEvent hit) => GetLocalPlayer().AddKill();

    /// <summary>Another player has killed somebody.</summary>
    protected virtual void OnRemotePlayerKilled(HitEvent hit) { }

    protected virtual void OnLocalPlayerAssist(HitEvent hit) => GetLocalPlayer().AddAssist();

    protected virtual void OnRemotePlayerAssist(HitEvent hit) { }

    /// <param name="takenDamage">What the killer has done to him since he came to life.</param>
    /// <param name="givenDamage">What he has done to the killer.</param>
    protected virtual void OnLocalPlayerDied(HitEvent hit, int takenDamage, int givenDamage)
    {
        GetLocalPlayer().AddDeath();
        _deathRoutine = StartRoutine(CreateDeathRoutine(hit, takenDamage, givenDamage));
    }

    protected virtual void OnRemotePlayerDied(HitEvent hit, int takenDamage, int givenDamage) { }

    protected virtual void OnLocalSuicide()
    {
        GetLocalPlayer().AddDeath();
        LocalPlayerDeadEvent.Raise(null);
        _deathRoutine = StartRoutine(CreateSuicideRoutine());
    }

    /// <summary>What the local player sees after he was killed, and how he comes back.</summary>
    protected abstract IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage);

    protected abstract IEnumerator CreateSuicideRoutine();

    /// <summary>Above 0 when the first player is better.</summary>
    public virtual IComparer<PhotonPlayer> GetPlayerComparer() => new PlayerScoreComparer();

    /// <summary>What the player does here belongs into his statistics.</summary>
    public virtual bool CountsForStatistics => true;

    /// <summary>Experience that the local player has earned so far.</summary>
    public virtual int GetLevelUpXp() => (int)(Math.Max(0, GetLocalPlayer().GetScore()) * _levelUpXpMultiplier);
}
