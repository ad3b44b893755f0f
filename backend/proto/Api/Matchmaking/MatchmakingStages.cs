namespace Korvanth.Zenk.Matchmaking.Api;

/// <summary>How far a search for a ranked match is.</summary>
public static class MatchmakingStages
{
    public const int Gathering = 10;
    public const int Queue = 20;
    public const int Confirmation = 30;
    public const int NotConfirmed = 40;
}
