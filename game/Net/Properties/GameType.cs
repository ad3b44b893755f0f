namespace Korvanth.Vashmere.Match;

/// <summary>Who may join a match. Lobbies use different numbers, so never cast between the two enums.</summary>
public enum GameType
{
    Public = 0,
    FriendsOnly = 1,
    Private = 2,
}
