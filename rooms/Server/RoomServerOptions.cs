using Korvanth.Rooms.Match;

namespace Korvanth.Rooms.Server;

public sealed record RoomServerOptions
{
    public int MaxClients { get; init; } = 1000;

    /// <summary>Whether players without a ticket may enter. Their user id is believed.</summary>
    public bool AllowGuests { get; init; }

    /// <summary>Asks and tells the accounts' side; without it everybody is a guest and nothing is stored.</summary>
    public IMatchBackend? Backend { get; init; }

    public IPracticeHost? PracticeHost { get; init; }

    /// <summary>Bots fill rooms up to so many players; 0 switches them off.</summary>
    public int PracticeTarget { get; init; } = Environment.ProcessorCount < 6 ? 4 : 6;

    /// <summary>A player has the rank i when his rating lies below bound i and above those before; above the last bound he has the highest.</summary>
    public int[] RankBounds { get; init; } = [800, 900, 1000, 1100, 1200, 1300, 1400, 1550, 1700, 2000];

    /// <summary>Matches before a player gets his first rank.</summary>
    public int CalibrationMatches { get; init; } = 10;
}
