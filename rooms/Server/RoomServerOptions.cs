using Korvanth.Rooms.Match;

namespace Korvanth.Rooms.Server;

public sealed record RoomServerOptions
{
    public int MaxClients { get; init; } = 1000;

    /// <summary>
    /// Accepts players without a ticket. Their user id is not verified, so this is for servers that only this computer can reach. Clients in
    /// the server's own process, such as bots, never need a ticket.
    /// </summary>
    public bool AllowGuests { get; init; }

    /// <summary>The connection to the backend. Without it everybody is a guest and nothing is stored.</summary>
    public IMatchBackend? Backend { get; init; }

    public IPracticeHost? PracticeHost { get; init; }

    /// <summary>Bots fill rooms up to this number of players. 0 for no bots.</summary>
    public int PracticeTarget { get; init; } = Environment.ProcessorCount < 6 ? 4 : 6;

    /// <summary>The upper limits of all ranks except the highest.</summary>
    public int[] RankBounds { get; init; } = [800, 900, 1000, 1100, 1200, 1300, 1400, 1550, 1700, 2000];

    /// <summary>The number of rounds in a ranked match. A team that has won more than half of them has won the match.</summary>
    public int RankedRounds { get; init; } = 18;

    /// <summary>The number of placement matches.</summary>
    public int CalibrationMatches { get; init; } = 10;
}
