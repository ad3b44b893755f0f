using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match;

/// <summary>Gives experience to all players who are still there at the end of the match.</summary>
public sealed class LevelUpState(double seconds) : FinalGameState(seconds)
{
    public override byte Id => MatchStates.LevelUp;

    public override void Enter()
    {
        base.Enter();
        var xp = Math.Min(StatKeys.MostXpPerMatch, Match.GetLevelUpXp());
        // Show the progress from the old level to the new one.
        var results = FinalHud.Instance!.Results;
        results.LevelUpView.Show(xp);
        // After a ranked match, the rank is shown there instead.
        if (!results.RankUpView.IsVisible && !results.RankAssignmentView.IsVisible)
            results.OwnResultView.Show(Match.Level, Match.GetLocalPlayer());
        ProfileManager.Instance.AddXp(xp);
        Match.RaiseGameFinished();
    }
}
