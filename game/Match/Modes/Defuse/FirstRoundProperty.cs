namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Marks players whose money and statistics have been set up for this match.</summary>
public static class FirstRoundProperty
{
    private const string Key = "defuse_1rs";

    public static bool IsSet(PhotonPlayer player) => player.GetProperty(Key, false);

    public static void Setup(PhotonPlayer player, int money) =>
        player.SetCustomProperties(
            new()
            {
                [Key] = true,
                [MatchKeys.Money] = money,
                [MatchKeys.Kills] = 0,
                [MatchKeys.Assists] = 0,
                [MatchKeys.Deaths] = 0,
                [MatchKeys.Score] = 0,
            }
        );
}
