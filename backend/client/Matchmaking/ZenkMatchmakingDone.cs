using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking;

/// <summary>A match that all players have accepted.</summary>
/// <param name="Id">The name of the room.</param>
/// <param name="MatchGroup">The original message. <see cref="RankedMatchGroup"/> creates the room's tables from it.</param>
public sealed record ZenkMatchmakingDone(string Id, MatchGroup MatchGroup)
{
    public string FilterCondition => MatchGroup.FilterCondition;
}
