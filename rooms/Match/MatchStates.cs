namespace Korvanth.Rooms.Match;

/// <summary>
/// The ids of match states in the room's properties. They increase during a match, because matchmaking looks for rooms with low numbers.
/// </summary>
public static class MatchStates
{
    /// <summary>The room has no state yet. As a request of the server: no request.</summary>
    public const byte None = 0;

    public const byte WaitingForPlayers = 10;
    public const byte Warmup = 11;

    public const byte RoomFill = 13;

    /// <summary>Not a state, but the highest number for players who search for a match that has not begun.</summary>
    public const byte LastBeforeMatch = 19;

    public const byte Starting = 21;
    public const byte RoundStarting = 22;

    /// <summary>The server waits until all players have joined.</summary>
    public const byte StartHold = 23;

    /// <summary>The match itself, in modes without rounds.</summary>
    public const byte Playing = 30;

    /// <summary>A round. In King of the Hill, the last point.</summary>
    public const byte RoundPlaying = 31;

    /// <summary>In Escalation, the preparation before the fight.</summary>
    public const byte BombPlanted = 40;

    public const byte RoundEnd = 101;

    /// <summary>The server moves the players to their new teams.</summary>
    public const byte SwapHold = 110;

    public const byte SwapCountdown = 111;
    public const byte TeamSwap = 112;
    public const byte SwapEnd = 113;

    /// <summary>Not a state, but the highest number for players who may join a running match.</summary>
    public const byte LastOfMatch = 199;

    /// <summary>The first state after the match. Nobody plays from here on.</summary>
    public const byte Winners = 200;

    /// <summary>The server rates and stores the match.</summary>
    public const byte EndRequest = 201;

    public const byte Statistics = 202;
    public const byte RankAssignment = 203;
    public const byte LevelUp = 204;
    public const byte Reward = 205;
    public const byte LevelVoting = 206;
    public const byte NextMatch = 207;
    public const byte Failed = 208;

    /// <summary>The last state.</summary>
    public const byte Terminal = 255;

    /// <summary>A round is about to begin, is running or has just ended.</summary>
    public static bool IsInRound(byte state) => state is RoundStarting or RoundPlaying or BombPlanted or RoundEnd;
}
