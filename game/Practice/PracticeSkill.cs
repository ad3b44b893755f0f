using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// The current skill of a bot. It adapts to the people in the match: when people kill more often than they die,
/// bots react faster, aim better and decide better, and the other way round. In modes with rounds, the bots of the losing team play a little
/// better than those of the winning one, so that matches stay open for longer.
/// </summary>
internal sealed class PracticeSkill
{
    private readonly PracticeSettings _settings = ResourceLoader.Load<PracticeSettings>("Balance/PracticePlayers");

    /// <summary>How much this bot differs from the others, from -1 (worse) to 1 (better).</summary>
    private readonly float _talent = Rand.Range(-1f, 1f);

    public PracticeSettings Settings => _settings;

    /// <summary>The skill, from 0 (weak) to 1 (strong).</summary>
    public float Level { get; private set; } = 0.5f;

    /// <summary>For simulated people, whose skill does not follow others. Null for bots.</summary>
    public float? Own { get; set; }

    public float Reaction => _settings.Reaction.Evaluate(Level);
    public float TurnTime => _settings.TurnTime.Evaluate(Level);
    public float RecoilControl => _settings.RecoilControl.Evaluate(Level);
    public float Tracking => _settings.Tracking.Evaluate(Level);
    public float StepsHeard => _settings.StepsHeard.Evaluate(Level);

    /// <param name="seconds">The time since the enemy became visible.</param>
    /// <returns>The aiming error in degrees.</returns>
    public float ErrorAfter(float seconds) =>
        Maths.Lerp(
            _settings.FirstError.Evaluate(Level),
            _settings.SteadyError.Evaluate(Level),
            seconds / _settings.SecondsToSteady.Evaluate(Level)
        );

    public bool IsCautious() => Rand.Value < _settings.Caution.Evaluate(Level);

    public bool WantsToCrouch() => Rand.Value < _settings.Crouching.Evaluate(Level);

    public bool WantsToThrow() => Rand.Value < _settings.GrenadeUse.Evaluate(Level);

    public PracticeGunHabit? HabitOf(WeaponId weapon)
    {
        foreach (var habit in _settings.Guns)
            if (habit.Kind == weapon.GetGunType())
                return habit;
        return null;
    }

    /// <summary>
    /// Adapts the skill to the players' scores. All bots get the same result, because the scores are the same on all clients.
    /// </summary>
    public void FollowPeople()
    {
        if (Own is { } own)
        {
            Level = own;
            return;
        }
        var (people, surplus) = (0, 0);
        foreach (var player in PhotonNetwork.playerList)
            if (!player.IsBot() && player.GetTeam() is Team.Ct or Team.Tr)
                (people, surplus) = (people + 1, surplus + player.GetKills() - player.GetDeaths());
        var hasRounds = GameController.Instance is DefuseController;
        var perKill = hasRounds ? _settings.SkillPerKillInRounds : _settings.SkillPerKill;
        var common = _settings.SkillAtFirst + perKill * surplus / Math.Max(1, people);
        var effort = hasRounds ? _settings.SkillPerRoundBehind * CountRoundsBehind() : 0;
        Level = Math.Clamp(common + effort + _talent * _settings.SkillSpread, 0, 1);
    }

    /// <summary>How many more rounds the enemies have won. Negative if the bot's own team leads.</summary>
    private static int CountRoundsBehind()
    {
        var (room, team) = (PhotonNetwork.room!, PhotonNetwork.player.GetTeam());
        return team is Team.Ct or Team.Tr ? room.GetTeamScore(team.GetOpposite()) - room.GetTeamScore(team) : 0;
    }
}
