using Korvanth.Workshop.Balance;

namespace Korvanth.Tools;

/// <summary>Who wins with which gun: to be run after every edit of the table.</summary>
internal static class GunBalance
{
    public static bool Duels(Studio studio, string[] words)
    {
        Duel.Report([.. GunTable.Load().Guns], words.Contains("all") ? [Skill.Steady, Skill.New, Skill.Sharp] : [Skill.Steady]);
        return true;
    }
}
