namespace Korvanth.Zenk.Server.Tests;

public class SignInTests
{
    [Fact]
    public void A_new_player_finds_everything_that_the_game_loads()
    {
        using var town = new Town();
        var player = town.SignIn("nadia");

        Assert.Equal("Player" + player.Player.GetCurrentPlayer(default).Uid[^4..], player.Player.GetCurrentPlayer(default).Name);
        Assert.Equal(
            [2050, 300],
            player.Inventory.GetPlayerInventory(default).Currencies.OrderBy(money => money.CurrencyId).Select(money => money.Value)
        );
    }
}
