/*
 * Tests accounts against a running backend: sign-in, tickets, versions, purchases, bans and the
 * files in its data folder. Most tests make a Town, which holds the server, its folder and its
 * clocks, and let Residents call the remote services as players would. Refusal gives the number
 * with which the server rejects a call. Time passes by skipping a clock, and Town.Restart starts
 * the server again on the same accounts.
 */
using System.Text.Json;
using Korvanth.Zenk.Accounts;
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class AccountTests
{
    [Fact]
    public void Each_sign_in_code_works_once()
    {
        using var town = new Town();
        using var key = AccountKey.Load(Path.Combine(town.Folder, "account.pem"));
        // Both keys come from the same path, so they must stand for the same player, which the
        // last check compares.
        using var again = AccountKey.Load(Path.Combine(town.Folder, "account.pem"));
        var (server, now) = (town.Server.Identity.PublicKey, town.Clock.GetUtcNow());
        using var client = new Resident(town, "");
        client.Connect();
        // Sends a code in a complete sign-in request and returns the ticket, so that each refusal
        // below differs from a good request in one thing.
        string SignIn(string code, string locale = "") =>
            client
                .Call<IGoogleAuthRemoteService>()
                .EncryptedAuth(
                    new()
                    {
                        AuthGoogle = new()
                        {
                            AuthCode = code,
                            GameVersion = "1.0",
                            Locale = locale,
                        },
                    },
                    default
                )
                .Ticket;

        var code = key.CreateAuthCode(server, now);
        var ticket = SignIn(code);
        // A used code gives 2202 and one with a changed text 2201.
        Assert.Equal(2202, Refusal(() => SignIn(code)));
        Assert.Equal(2201, Refusal(() => SignIn("x" + code)));
        // A code is made for one server and one time. Made for another public key, or two days
        // old, it is refused with 2104.
        Assert.Equal(2104, Refusal(() => SignIn(key.CreateAuthCode(key.PublicKey, now))));
        Assert.Equal(2104, Refusal(() => SignIn(key.CreateAuthCode(server, now.AddDays(-2)))));
        // The code is fresh and good, so only the locale of 5000 letters can be the reason for the
        // refusal.
        Assert.Equal(400, Refusal(() => SignIn(key.CreateAuthCode(server, now), locale: new string('e', 5000))));
        // The ticket of the first sign-in must still work after all the refused attempts.
        client.Call<IHandshakeRemoteService>().Handshake(new() { Ticket = ticket }, default);
        Assert.Equal(again.PlayerId, client.Player.GetCurrentPlayer(default).Id);
    }

    [Fact]
    public void Players_only_change_their_own_files()
    {
        using var town = new Town();
        // Both players use the same file name, so the contents stay apart only if the server also
        // goes by the player.
        var (ada, bo) = (town.SignIn("ada").Call<IStorageRemoteService>(), town.SignIn("bo").Call<IStorageRemoteService>());
        ada.WriteFile("settings", [1], default);
        bo.WriteFile("settings", [2], default);
        Assert.Equal([1], ada.ReadFile("settings", default));
        bo.DeleteFile("settings", default);
        Assert.Equal([1], ada.ReadFile("settings", default));
    }

    /// <summary>
    /// Everybody with the <c>join.json</c> of a server knows its keys. They could give players one with these keys and their own address, and pass
    /// the sign-in on.
    /// </summary>
    [Theory]
    [InlineData("friend.example", true)]
    [InlineData("Friend.Example.", true)]
    [InlineData("evil.example", false)]
    [InlineData("25.3.4.5", false)]
    [InlineData("3405803781", false)] // an address, too
    [InlineData("evil\u3002example", false)]
    // At home
    [InlineData("localhost", true)]
    [InlineData("127.0.0.1", true)]
    [InlineData("::1", true)]
    [InlineData("192.168.0.5", true)]
    [InlineData("100.70.0.1", true)]
    [InlineData("annas-pc", true)]
    [InlineData("Bos-MacBook.local", true)]
    [InlineData("Bos-MacBook.router.example", true)] // what the Mac calls itself there
    public void Only_the_server_can_write_another_host_into_its_join_file(string host, bool isGenuine)
    {
        var folder = TemporaryFolder.Create();
        using var server = AccountKey.Load(Path.Combine(folder, "backend.pem"));
        // The signatures stay the same in each case while the host changes. A host on the internet
        // must match a signed name, apart from case and a final dot. Local names and addresses
        // need no matching signature.
        var (own, home) = (JoinFile.Sign("friend.example", server), JoinFile.Sign("bos-macbook.router.example", server));
        new JoinFile("", host, 2222, "", "", Server: server.PublicKey, HostSignature: own, HomeSignature: home).Write(folder);
        Assert.Equal(isGenuine, JoinFile.Read(folder)!.IsHostGenuine);
    }

    [Fact]
    public void Only_games_of_the_servers_version_can_sign_in()
    {
        // The lambda reads the variable whenever it runs, not a copy, so the later change reaches
        // the server that Restart makes.
        var version = "1.0.3";
        using var town = new Town(options => options with { GameVersion = version });
        var ada = town.SignIn("ada");
        version = "1.1.0";
        town.Restart();
        // The old ticket is refused with 2003 on reconnecting, while a new sign-in gets 2000, the
        // number for a wrong version.
        Assert.Equal(2003, Refusal(ada.Reconnect));
        Assert.Equal(2000, Refusal(ada.SignInAgain));

        // The game must also learn this if its code has another form.
        using var older = new Resident(town, "bo");
        older.Connect();
        // The code is no valid one, yet the answer must be about the version. So the version has
        // to be checked before the code.
        var request = new GoogleAuthRequest
        {
            AuthGoogle = new() { AuthCode = "old", GameVersion = "1.0" },
        };
        Assert.Equal(2000, Refusal(() => older.Call<IGoogleAuthRemoteService>().EncryptedAuth(request, default)));
    }

    [Fact]
    public void A_receipt_is_credited_once_and_only_to_its_owner()
    {
        using var town = new Town();
        using var key = AccountKey.Load(Path.Combine(town.Folder, "account.pem"));
        var ada = town.SignIn(key);
        var shop = ada.Call<IInAppPurchaseRemoteService>();
        var gold = Receipt("gold_pack_500", "t1", ada.Id);
        Assert.Equal(500, shop.ConfirmGooglePurchase(gold, key.Sign(gold), default).Currencies.Single().Value);
        // A repeated receipt is no error, but it credits nothing.
        Assert.Empty(shop.ConfirmGooglePurchase(gold, key.Sign(gold), default).Currencies);
        // The signature belongs to the text with t1, so it does not fit the changed one.
        Assert.Equal(2104, Refusal(() => shop.ConfirmGooglePurchase(gold.Replace("t1", "t2"), key.Sign(gold), default)));
        // This receipt is properly signed but names another owner, so a good signature alone is
        // not enough.
        var foreign = Receipt("gold_pack_500", "t3", "somebody");
        Assert.Equal(2104, Refusal(() => shop.ConfirmGooglePurchase(foreign, key.Sign(foreign), default)));
        // Only one of the receipts counted: 500 on top of the 300 that the account already had.
        Assert.Equal(800, ada.Gold);

        var levels = Receipt("4_year_get_5_lvl", "t4", ada.Id);
        shop.ConfirmGooglePurchase(levels, key.Sign(levels), default);
        // The result of the level pack is read from this event, not from the answer to the
        // purchase.
        var change = ada.Hears<OnGamePassChangedEvent>("onGamePassChanged");
        Assert.Equal((2500, 6), (change.Points, change.Levels["free"]));
        Assert.Equal([401], change.Reward.Items.Select(item => item.ItemDefinitionId));
    }

    [Fact]
    public void Free_gold_grows_every_day()
    {
        // GoldPerDay is left null in the options, so the 100 from the first settings applies.
        using var town = new Town(options =>
            options with
            {
                GoldPerDay = null,
                FirstSettings = () => new BackendSettings { GoldPerDay = 100, Purchases = "off" },
            }
        );
        using var key = AccountKey.Load(Path.Combine(town.Folder, "account.pem"));
        // The account is made while the computer's date is ahead.
        town.Clock.Skip(TimeSpan.FromDays(300));
        var ada = town.SignIn(key);
        // The date goes back to normal, and an account dated in the future must still get its
        // daily gold.
        town.Clock.Skip(TimeSpan.FromDays(-300));
        ada.SignInAgain();
        // On the first day 100 is available: 500 is too much, 100 is granted, and the next 100 is
        // refused.
        Assert.Equal(3405, Refusal(() => Take("gold_pack_500", "t1")));
        Take("gold_pack_100", "t2");
        Assert.Equal(3405, Refusal(() => Take("gold_pack_100", "t3")));
        // Five days at 100 make exactly the 500 that is taken next. With the 300 at the start and
        // the first 100, this gives 900.
        town.Clock.Skip(TimeSpan.FromDays(5));
        Take("gold_pack_500", "t4");
        Assert.Equal(900, ada.Gold);
        // Other products have their own refusal, 1100, so this one has nothing to do with the
        // daily amount.
        Assert.Equal(1100, Refusal(() => Take("competitive_pack_bronze", "t5")));

        // Signs a receipt with the player's own key and hands it in. Each call needs a new token,
        // because the same receipt is credited only once.
        void Take(string product, string token)
        {
            var receipt = Receipt(product, token, ada.Id);
            ada.Call<IInAppPurchaseRemoteService>().ConfirmGooglePurchase(receipt, key.Sign(receipt), default);
        }
    }

    [Fact]
    public void A_second_sign_in_disconnects_the_first()
    {
        using var town = new Town();
        var first = town.SignIn("ada");
        // The same name gives the same account, so the first connection has to give way.
        var second = town.SignIn("ada");

        Assert.Equal("onPlayerKicked", first.HearsAnything());
        Assert.Equal(first.Id, second.Player.GetCurrentPlayer(default).Id);
    }

    [Fact]
    public void A_player_with_a_ticket_can_reconnect_even_after_a_restart_of_the_server()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        // Waits until the friendship has reached Ada, so that it exists before the restart.
        ada.Hears("onFriendAdded");
        ada.Player.SetPlayerName("Ada", default);

        town.Restart();
        // Neither player signs in again: the ticket from before the restart is enough, and the
        // name and friendship must have been stored.
        ada.Reconnect();
        bo.Reconnect();
        Assert.Equal("Ada", ada.Player.GetCurrentPlayer(default).Name);
        // The twin comes back as Ada a second time, and Bo must see her online after it has
        // loaded.
        using var twin = ada.Return();
        twin.Load();
        Assert.Equal(OnlineStatus.StateOnline, bo.Friends.GetPlayerFriend(ada.Id, default).Player.PlayerStatus.OnlineStatus);
        // A ticket does not last forever: after 31 days it is refused with 2003.
        town.Clock.Skip(TimeSpan.FromDays(31));
        Assert.Equal(2003, Refusal(() => bo.Reconnect()));
    }

    [Fact]
    public void Letters_that_the_game_cannot_show_vanish_from_old_names()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var first = ada.Player.GetCurrentPlayer(default).Name;
        // Each pair is a stored name and what must become of it. Accented Latin letters stay, and
        // a mixed name keeps its readable part without the space. If nothing readable is left, or
        // only underscores, the first name returns.
        foreach (
            var (old, now) in new[]
            {
                ("Żółć Bo’s", "Żółć Bo’s"),
                ("\u674E\u96F7 Ada", "Ada"),
                ("\u674E\u96F7", first),
                ("\u0928\u092E\u0938_\u0924_", first),
            }
        )
        {
            // Writes straight into the database, past the checks of SetPlayerName, as an old
            // account would have it. The name is only looked at after reconnecting.
            town.Server.Do(backend => backend.Db.Execute($"UPDATE player SET name = {old} WHERE id = {ada.Id}"));
            ada.Reconnect();
            Assert.Equal(now, ada.Player.GetCurrentPlayer(default).Name);
        }
    }

    [Fact]
    public void A_connection_ends_without_pings()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        // Bo asks repeatedly while Ada does nothing.
        OnlineStatus Ask() => bo.Friends.GetPlayerFriend(ada.Id, default).Player.PlayerStatus.OnlineStatus;

        // Lines is the clock of the connections, separate from the town's Clock. Ada may be silent
        // for 60 seconds but not for 120, while Bo's question in between keeps his own connection
        // alive.
        town.Lines.Skip(TimeSpan.FromSeconds(60));
        Assert.Equal(OnlineStatus.StateOnline, Ask());
        town.Lines.Skip(TimeSpan.FromSeconds(60));
        // The server may need a moment to notice, so Bo asks until the answer changes.
        Patience.Until(() => Ask() == OnlineStatus.StateOffline, () => { });
    }

    [Fact]
    public void Accounts_of_a_newer_version_are_left_alone()
    {
        using var town = new Town();
        // Marks the database with a version far above the server's own. The restart must then fail
        // and not open it.
        town.Server.Do(backend => backend.Db.Execute($"PRAGMA user_version = 1000"));
        Assert.Throws<InvalidDataException>(town.Restart);
    }

    [Fact]
    public void A_data_folder_can_only_have_one_server()
    {
        using var town = new Town();
        // The town's server still holds the folder. Port 0 rules out a clash of ports, so the null
        // can only come from the folder.
        Assert.Null(BackendServer.TryStart(new BackendOptions(town.Folder) { Port = 0 }));
    }

    [Theory]
    [InlineData("backend.json", 0)]
    [InlineData("backend.db", 0)]
    [InlineData("backend.db", 4096)]
    public void A_server_names_a_damaged_file_and_starts_without_it(string name, int sound)
    {
        var folder = TemporaryFolder.Create();
        var options = new BackendOptions(folder) { Port = 0 };
        // The first start only creates the files that are damaged below.
        BackendServer.TryStart(options)!.Dispose();
        var file = Path.Combine(folder, name);
        var bytes = File.ReadAllBytes(file);
        // The first bytes, as many as sound says, stay intact and the rest is overwritten. With
        // 4096 the database keeps its beginning, so the damage shows only further in.
        bytes.AsSpan(sound).Fill((byte)'?');
        File.WriteAllBytes(file, bytes);
        // The message must contain the full path, so that the owner knows which file to remove.
        Assert.Contains(file, Assert.Throws<InvalidDataException>(() => BackendServer.TryStart(options)).Message);
        File.Delete(file);
        // Null would mean that the folder is still taken, so the failed start must also have let
        // go of it.
        using (var server = BackendServer.TryStart(options))
            Assert.NotNull(server);
    }

    [Fact]
    public void A_player_who_is_banned_is_disconnected()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var uid = ada.Player.GetCurrentPlayer(default).Uid;
        var settings = town.Settings with { Bans = [new Ban(uid, town.Clock.GetUtcNow().AddDays(3), "Wallhack", 7)] };
        // Changes the settings behind the running server's back. It must notice the new file by
        // itself within the 6 seconds skipped next.
        PrivateFile.Write(Path.Combine(town.Folder, "backend.json"), JsonSerializer.Serialize(settings));
        town.Clock.Skip(TimeSpan.FromSeconds(6));
        // The var pattern matches everything and only gives the event a name, so the default
        // branch is never taken.
        Assert.Equal((7, "Wallhack"), ada.Hears<OnPlayerBanned>("onPlayerBanned") is var ban ? (ban.BanCode, ban.Message) : default);
        Assert.Equal(9999, Refusal(() => ada.Reconnect()));
        // The ban ends after 3 days, so a day later the same ticket works again. The test fails if
        // reconnecting throws.
        town.Clock.Skip(TimeSpan.FromDays(4));
        ada.Reconnect();
    }
}
