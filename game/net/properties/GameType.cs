namespace Korvanth.Vashmere.Match;

/// <summary>Who may join a match. The numbers differ from those of lobbies, so never cast one to the other.</summary>
public enum GameType
{
    Public = 0,
    FriendsOnly = 1,
    Private = 2,
}
