using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match;

/// <summary>Everybody who is still there at the end of the match gets experience for it.</summary>
public sealed class LevelUpState(double seconds) : FinalGameState(seconds)
{
    private const int MostXp = 2000;

    public override byte Id => MatchStates.LevelUp;

    public override void Enter()
    {
        base.Enter();
        var xp = Math.Min(MostXp, Match.GetLevelUpXp());
        // It shows the way from the level before to the one after.
        var results = FinalHud.Instance!.Results;
        results.LevelUpView.Show(xp);
        // After a ranked match, the rank stands there.
        if (!results.RankUpView.IsVisible)
            results.OwnResultView.Show(Match.Level, Match.GetLocalPlayer());
        ProfileManager.Instance.AddXp(xp);
        Match.RaiseGameFinished();
    }
}
