using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Match;

/// <summary>Players who are still in the match get experience.</summary>
public sealed class LevelUpState(double seconds) : FinalGameState(seconds)
{
    private const int MostXp = 2000;

    public override byte Id => MatchStates.LevelUp;

    public override void Enter()
    {
        base.Enter();
        var xp = Math.Min(MostXp, Match.GetLevelUpXp());
        // The view shows the progress from the old level to the new one.
        FinalHud.Instance!.Results.LevelUpView.Show(xp);
        ProfileManager.Instance.AddXp(xp);
        Match.RaiseGameFinished();
    }
}
