using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>Kills, assists and deaths. Every client sees all hits, works out who has killed whom, and counts only for its own player.</summary>
public abstract partial class GameController
{
    /// <summary>The least damage to a victim that counts as an assist.</summary>
    public const int AssistMinDamage = 41;

    public void OnHitEvent(HitEvent hit)
    {
        var (shooter, victim) = (hit.Shooter, hit.Victim);
        victim.AddHitDamage(shooter, hit.Damage);
        if (!victim.IsDead())
            return;

        var taken = victim.GetHitDamage(shooter);
        var given = shooter.GetHitDamage(GetLocalPlayer());
        var helper = victim.GetAssistsPlayer(shooter, AssistMinDamage);
        Display.KillFeedView.AddKill(shooter, helper, victim, hit.Weapon, hit.Headshot, hit.Penetrated);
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
        if (victim.IsLocal)
        {
            OnLocalPlayerDied(hit, taken, given);
            PlayerWasKilledEvent.Raise(hit);
            LocalPlayerDeadEvent.Raise(hit);
        }
    }

    public void OnSuicideEvent(PhotonPlayer player)
    {
        if (!player.IsLocal)
            return;
        if (PlayerManager.Instance.IsLostLifeEnding)
            _deathRoutine = StartRoutine(CreateSuicideRoutine());
        else
            OnLocalSuicide();
    }

    /// <summary>The local player is the killer.</summary>
    protected virtual void OnLocalPlayerKilled(HitEvent hit) => GetLocalPlayer().AddKill();

    /// <summary>Another player is the killer.</summary>
    protected virtual void OnRemotePlayerKilled(HitEvent hit) { }

    protected virtual void OnLocalPlayerAssist(HitEvent hit) => GetLocalPlayer().AddAssist();

    /// <param name="takenDamage">What the killer has done to the local player in this life.</param>
    /// <param name="givenDamage">What the local player has done to the killer.</param>
    private void OnLocalPlayerDied(HitEvent hit, int takenDamage, int givenDamage)
    {
        GetLocalPlayer().AddDeath();
        _deathRoutine = StartRoutine(CreateDeathRoutine(hit, takenDamage, givenDamage));
    }

    protected virtual void OnLocalSuicide()
    {
        GetLocalPlayer().AddDeath();
        LocalPlayerDeadEvent.Raise(null);
        _deathRoutine = StartRoutine(CreateSuicideRoutine());
    }

    /// <summary>What the player sees after their death, and how they come back.</summary>
    protected abstract IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage);

    protected abstract IEnumerator CreateSuicideRoutine();

    /// <summary>Positive if the first player is better.</summary>
    public virtual IComparer<PhotonPlayer> GetPlayerComparer() => new PlayerScoreComparer();

    /// <summary>Matches of this mode count for the player's statistics.</summary>
    public virtual bool CountsForStatistics => true;

    /// <summary>Experience that the local player has earned so far.</summary>
    public int GetLevelUpXp() => (int)(Math.Max(0, GetLocalPlayer().GetScore()) * _levelUpXpMultiplier);
}
