using Korvanth.Workshop.Balance;

namespace Korvanth.Tools;

/// <summary>Compares all guns. Run it after every change to the balance table.</summary>
internal static class GunBalance
{
    public static bool Duels(Studio studio, string[] words)
    {
        Duel.Report([.. GunTable.Load().Guns], words.Contains("all") ? [Skill.Steady, Skill.New, Skill.Sharp] : [Skill.Steady]);
        return true;
    }
}
