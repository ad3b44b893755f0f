using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Match.KingOfTheHill;
using Korvanth.Vashmere.Match.WinterHat;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>Chooses a bot's goal for the current game mode: the bomb, a hill, a flag or just the enemies.</summary>
internal sealed class PracticeAims(LevelWays ways, Guide guide, PracticeSkill skill, PracticeMemory memory)
{
    /// <summary>After this many seconds, a bot on a hill moves to another place on it.</summary>
    private const float Patience = 20;

    /// <summary>One in this many bots guards the hill from outside.</summary>
    private const int Outside = 4;

    private readonly ZoneController? _hill = Scenes.FindFirst<ZoneController>();
    private readonly FlagPlan _flags = new(ways);
    private BombPlan? _bomb;

    /// <summary>Returns null if the game mode has no particular goal for the bot.</summary>
    public PracticeAim? Find(PlayerController own)
    {
        if (_hill != null)
            return HoldHill(own, _hill.Bounds);
        if (FlagManager.IsNetworkReady)
            return _flags.Find(own);
        if (PumpkinPlan.Find(own, ways) is { } throwing)
            return throwing;
        if (SantaClauseManager.IsNetworkReady)
            return FindHat(own, SantaClauseManager.Instance);
        if (!BombManager.IsNetworkReady)
            return null;
        return (_bomb ??= new BombPlan(ways, guide, skill.Settings, memory)).Find(own);
    }

    /// <summary>Everybody goes for the hat or the player who wears it. The wearer keeps away from the others.</summary>
    private static PracticeAim? FindHat(PlayerController own, SantaClauseManager hat)
    {
        if (!hat.IsHatSpawned || hat.CarrierId == own.OwnerActorId)
            return null;
        if (!hat.HasSanta)
            return new PracticeAim(hat.HatPosition, IsUrgent: true);
        return PlayerManager.Instance.GetPlayerByActorId(hat.CarrierId).IfAlive() is { } carrier
            ? new PracticeAim(carrier.Transform.Position)
            : null;
    }

    private PracticeAim HoldHill(PlayerController own, Box hill)
    {
        var rank = PracticeTeam.Rank(own);
        var places =
            rank % Outside == Outside - 1 ? ways.PlacesAround(hill.Center, hill.Extents.X, hill.Extents.X + 6) : ways.PlacesIn(hill);
        // Bots change their places at different times.
        return new PracticeAim(
            places.Length > 0 ? places[(rank * 5 + (int)(Time.Now / Patience + rank * 0.3f)) % places.Length] : hill.Center
        );
    }
}
