namespace Korvanth.Vashmere.Core;

public static class TeamExtensions
{
    /// <summary>The opposing team. Fails for a player without a team.</summary>
    public static Team GetOpposite(this Team team) =>
        team switch
        {
            Team.None => throw new ArgumentException("Team.None is not supported"),
            Team.Ct => Team.Tr,
            _ => Team.Ct,
        };
}

public static class TeamUtils
{
    /// <summary>The opposing team. A player without a team counts as a raider.</summary>
    public static Team GetOpposite(Team team) => team == Team.Ct ? Team.Tr : Team.Ct;
}
