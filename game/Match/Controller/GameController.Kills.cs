using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match;

/// <summary>Kills, assists and deaths. Every client sees all hits and determines the killer, but counts only for its own player.</summary>
public abstract partial class GameController
{
    /// <summary>The smallest damage that counts as an assist.</summary>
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

    /// <summary>Called when the local player has killed somebody.</summary>
    protected virtual void OnLocalPlayerKilled(HitEvent hit) => GetLocalPlayer().AddKill();

    /// <summary>Called when another player has killed somebody.</summary>
    protected virtual void OnRemotePlayerKilled(HitEvent hit) { }

    protected virtual void OnLocalPlayerAssist(HitEvent hit) => GetLocalPlayer().AddAssist();

    /// <param name="takenDamage">The damage by the killer to the local player in this life.</param>
    /// <param name="givenDamage">The damage by the local player to the killer.</param>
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

    /// <summary>Creates the routine that runs after the player's death: the death camera and the respawn.</summary>
    protected abstract IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage);

    protected abstract IEnumerator CreateSuicideRoutine();

    /// <summary>Positive if the first player is better.</summary>
    public virtual IComparer<PhotonPlayer> GetPlayerComparer() => new PlayerScoreComparer();

    /// <summary>Whether all players play for themselves, so that teams have no score.</summary>
    public virtual bool IsFreeForAll => false;

    /// <summary>Whether matches of this mode count for the player's statistics.</summary>
    public virtual bool CountsForStatistics => true;

    /// <summary>Returns the experience that the local player has earned so far.</summary>
    public int GetLevelUpXp() => (int)(Math.Max(0, GetLocalPlayer().GetScore()) * _levelUpXpMultiplier);
}
