namespace Korvanth.Vashmere.Networking;

/// <summary>The best players of a match without teams.</summary>
public sealed class PodiumPlayers
{
    /// <param name="thirdPlace">Ignored if there is no second place.</param>
    public PodiumPlayers(PhotonPlayer firstPlace, PhotonPlayer? secondPlace, PhotonPlayer? thirdPlace)
    {
        ArgumentNullException.ThrowIfNull(firstPlace);
        Players =
            secondPlace is null ? [firstPlace]
            : thirdPlace is null ? [firstPlace, secondPlace]
            : [firstPlace, secondPlace, thirdPlace];
    }

    public PodiumPlayers(PhotonPlayer[] players)
    {
        ArgumentNullException.ThrowIfNull(players);
        if (players is not [not null, ..])
            throw new ArgumentException("First place not found");
        Players = players;
    }

    /// <summary>The players in order, the winner first.</summary>
    public PhotonPlayer[] Players { get; }
    public PhotonPlayer FirstPlace => Players[0];
    public PhotonPlayer? SecondPlace => Players.Length >= 2 ? Players[1] : null;
    public PhotonPlayer? ThirdPlace => Players.Length >= 3 ? Players[2] : null;
}
