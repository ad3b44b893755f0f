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

    /// <summary>
    /// A player has rank i if their rating is below bound i and not below the bound before it. Above the last bound they have the highest
    /// rank.
    /// </summary>
    public int[] RankBounds { get; init; } = [800, 900, 1000, 1100, 1200, 1300, 1400, 1550, 1700, 2000];

    /// <summary>Matches before a player gets their first rank.</summary>
    public int CalibrationMatches { get; init; } = 10;
}
