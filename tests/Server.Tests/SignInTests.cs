/*
 * Checks which tickets the backend keeps for a player, and what a new account holds after its
 * first sign-in.
 */
namespace Korvanth.Zenk.Server.Tests;

public class SignInTests
{
    [Fact]
    public void Only_the_latest_tickets_of_a_player_remain()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        town.Server.Do(backend =>
        {
            // One second between the tickets gives them a clear order. With the one from the
            // sign-in there are 61, so the oldest must go, and reconnecting with it fails with
            // 2003.
            for (var i = 0; i < 60; i++)
            {
                town.Clock.Skip(TimeSpan.FromSeconds(1));
                backend.Accounts.CreateTicket(ada.Id, "1.0", "en", "");
            }
            return true;
        });
        Assert.Equal(2003, Resident.Refusal(ada.Reconnect));
        ada.SignInAgain();
        // Signing in again added one more, yet only 50 remain.
        Assert.Equal(50, town.Server.Do(backend => backend.Db.Long($"SELECT COUNT(*) FROM ticket")));
    }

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
