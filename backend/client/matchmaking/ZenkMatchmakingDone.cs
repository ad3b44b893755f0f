using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking;

/// <summary>A match in which all players have confirmed.</summary>
/// <param name="Id">Names the room in which they meet.</param>
/// <param name="MatchGroup">As it came; <see cref="RankedMatchGroup"/> makes the room's tables of it.</param>
public sealed record ZenkMatchmakingDone(string Id, MatchGroup MatchGroup)
{
    public string FilterCondition => MatchGroup.FilterCondition;
}
