using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// The current skill of a bot. It follows the players in the match: if they kill more often than they die, bots react faster, aim better
/// and decide better.
/// </summary>
internal sealed class PracticeSkill
{
    private readonly PracticeSettings _settings = ResourceLoader.Load<PracticeSettings>("Balance/PracticePlayers");

    /// <summary>The bot's own difference from the common skill.</summary>
    private readonly float _talent = Rand.Range(-1f, 1f);

    public PracticeSettings Settings => _settings;

    /// <summary>From 0 (weak) to 1 (strong).</summary>
    public float Level { get; private set; } = 0.5f;

    public float Reaction => _settings.Reaction.Evaluate(Level);
    public float TurnTime => _settings.TurnTime.Evaluate(Level);
    public float RecoilControl => _settings.RecoilControl.Evaluate(Level);
    public float Tracking => _settings.Tracking.Evaluate(Level);
    public float StepsHeard => _settings.StepsHeard.Evaluate(Level);

    /// <param name="seconds">Seconds since the enemy became visible.</param>
    /// <returns>Returns the error of the aim in degrees.</returns>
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

    /// <summary>Every client gets the same result, because all know the scores.</summary>
    public void FollowPeople()
    {
        var (people, surplus) = (0, 0);
        foreach (var player in PhotonNetwork.playerList)
            if (!player.IsBot() && player.GetTeam() is Team.Ct or Team.Tr)
                (people, surplus) = (people + 1, surplus + player.GetKills() - player.GetDeaths());
        var common = _settings.SkillAtFirst + _settings.SkillPerKill * surplus / Math.Max(1, people);
        Level = Math.Clamp(common + _talent * _settings.SkillSpread, 0, 1);
    }
}
