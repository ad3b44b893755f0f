namespace Korvanth.Rooms.Match;

/// <summary>
/// The states of a match by their numbers in the room's properties. They grow as a match goes on: players who search for a match ask
/// for low numbers.
/// </summary>
public static class MatchStates
{
    /// <summary>The room has no state yet. As a wish of the server: none.</summary>
    public const byte None = 0;

    public const byte WaitingForPlayers = 10;
    public const byte Warmup = 11;

    public const byte RoomFill = 13;

    /// <summary>Not a state: the highest number that players accept who search for a match that has not begun.</summary>
    public const byte LastBeforeMatch = 19;

    public const byte Starting = 21;
    public const byte RoundStarting = 22;

    /// <summary>The server checks that everybody has come.</summary>
    public const byte StartHold = 23;

    /// <summary>The whole match, in modes without rounds.</summary>
    public const byte Playing = 30;

    /// <summary>A round; in King of the Hill, the last point.</summary>
    public const byte RoundPlaying = 31;

    /// <summary>In Escalation, the time to take the bomb site before the round.</summary>
    public const byte BombPlanted = 40;

    public const byte RoundEnd = 101;

    /// <summary>The server moves the players to their new teams.</summary>
    public const byte SwapHold = 110;

    public const byte SwapCountdown = 111;
    public const byte TeamSwap = 112;
    public const byte SwapEnd = 113;

    /// <summary>Not a state: the highest number that players accept who would join a running match.</summary>
    public const byte LastOfMatch = 199;

    /// <summary>The first state after the match: nobody plays from here on.</summary>
    public const byte Winners = 200;

    /// <summary>The server rates and files the match.</summary>
    public const byte EndRequest = 201;

    public const byte Statistics = 202;
    public const byte RankAssignment = 203;
    public const byte LevelUp = 204;
    public const byte Reward = 205;
    public const byte LevelVoting = 206;
    public const byte NextMatch = 207;
    public const byte Failed = 208;

    /// <summary>No state follows.</summary>
    public const byte Terminal = 255;

    /// <summary>A round is about to start, being played or just over.</summary>
    public static bool IsInRound(byte state) => state is RoundStarting or RoundPlaying or BombPlanted or RoundEnd;
}
