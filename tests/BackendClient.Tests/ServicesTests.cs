/*
 * Checks that inventory, stats, marketplace, clan and avatar services keep the player's data
 * correct when calls fail, connections drop or events overtake answers. Each test gets its own
 * ScriptedServer with a small fixed account (one skin, 100 units of currency 102, 5 kills) and a
 * GameClient that InitializeAsync has signed in. A test then overrides single answers with On,
 * pushes events or reconnects. Services are reached through their static Instance, inside
 * _client.Do. What a test scripts after the sign-in affects only later calls, so data that is
 * loaded at sign-in needs a Reconnect to be seen.
 */
using Google.Protobuf;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Exceptions;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Stats;
using static BackendClient.Tests.Eventually;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;

namespace BackendClient.Tests;

/// <summary>
/// Situations in which a service could lose data: a refused call, a lost connection, an event that arrives before the answer.
/// </summary>
public sealed class ServicesTests : IAsyncLifetime
{
    /// <summary>
    /// Ties the item definition, the owned item, its property definitions and the sale requests
    /// together; they have to name the same id to describe one item.
    /// </summary>
    private const int Skin = 45302;

    /// <summary>
    /// These answers are what the sign-in loads. A later On for the same method replaces the
    /// answer, which is how the tests turn a call into a refusal and back again.
    /// </summary>
    private readonly ScriptedServer _server = new ScriptedServer()
        .On("encryptedAuth", new GoogleAuthResponse { Ticket = "T" })
        .On("getPlayer", new Player { Id = "me" })
        .On(
            "getStats",
            new Stats
            {
                Stat =
                {
                    new PlayerStat { Name = "kills", IntValue = 5 },
                },
            }
        )
        .On(
            "getInventoryItemDefinitions",
            new[]
            {
                new InventoryItemDefinition { Id = Skin, CanBeTraded = true },
            }
        )
        .On(
            "getPlayerInventory",
            new PlayerInventory
            {
                InventoryItems =
                {
                    new PlayerInventoryItem
                    {
                        // Item 7 is a single unit, so putting it up for sale uses it up and it
                        // must vanish from the inventory.
                        Id = 7,
                        ItemDefinitionId = Skin,
                        Quantity = 1,
                    },
                },
                Currencies =
                {
                    new CurrencyAmount { CurrencyId = 102, Value = 100 },
                },
            }
        )
        .On(
            "getInventoryItemPropertyDefinitions",
            new[]
            {
                new InventoryItemPropertyDefinitions
                {
                    // SetByType decides who may write a property: the client may change
                    // stattrack_value, while an attempt to set charm must throw.
                    ItemDefinitionId = Skin,
                    Definitions =
                    {
                        ["stattrack_value"] = new InventoryItemPropertyDefinition { SetByType = PropertySetByType.Client },
                        ["charm"] = new InventoryItemPropertyDefinition { SetByType = PropertySetByType.GameServer },
                    },
                },
            }
        )
        .On("getMarketplaceSettings", new MarketplaceSettings { Enabled = true, CurrencyId = 102 });
    private readonly GameClient _client;

    public ServicesTests() => _client = new GameClient(_server);

    /// <summary>
    /// xUnit awaits this before each test, so every test starts signed in and with the account
    /// above already loaded.
    /// </summary>
    public Task InitializeAsync() => _client.SignIn();

    public Task DisposeAsync()
    {
        // The client goes first, so that it does not see the server's end as a lost connection.
        _client.Dispose();
        _server.Dispose();
        return Task.CompletedTask;
    }

    [Fact]
    public async Task Kills_counted_during_an_upload_or_offline_are_uploaded_next_time()
    {
        // The server said 5, so 6 is an unsent local change.
        _client.Do(() => ZenkPlayerStatsService.Instance!.SetIntStat("kills", 6));
        _server.On(
            "storeStats",
            _ =>
            {
                // Runs while StoreStats still waits for its answer: the upload carries 6, and the
                // counter moves on to 7.
                _client.Do(() => ZenkPlayerStatsService.Instance!.Stats!.IncrementStat("kills"));
                return null;
            }
        );
        await _client.Do(() => ZenkPlayerStatsService.Instance!.StoreStats());
        // The finished upload may only clear what it sent. The kill that came in between has to
        // stay listed as a change, with the value 7.
        Assert.Equal(7, Assert.Single(_client.Do(() => ZenkPlayerStatsService.Instance!.Stats!.GetChanges())).StoreInt);

        // getStats still answers 5 here, so 7 can only survive if an unsent local value takes
        // precedence over the loaded one.
        await _client.Reconnect();
        Assert.Equal(7, _client.Do(() => ZenkPlayerStatsService.Instance!.GetIntStat("kills")));
        _server.On("storeStats", (object?)null);
        await _client.Do(() => ZenkPlayerStatsService.Instance!.StoreStats());
        Assert.Empty(_client.Do(() => ZenkPlayerStatsService.Instance!.Stats!.GetChanges()));
        // The type of a stat is fixed: reading the integer stat kills as a float throws and does
        // not convert.
        Assert.Throws<ZenkPlayerStatsException>(() => _client.Do(() => ZenkPlayerStatsService.Instance!.GetFloatStat("kills")));
    }

    [Fact]
    public async Task An_items_counter_survives_a_refused_upload_and_a_reconnection()
    {
        _client.Do(() => ZenkInventoryService.Instance!.SetInventoryItemProperty(7, "stattrack_value", 3));
        // The refusal must leave the property marked as changed. If it were dropped here, the
        // upload further down would have nothing to send.
        _server.On("setInventoryItemsProperties", new Failure { Code = 500 });
        await Assert.ThrowsAsync<InternalRpcException>(() => _client.Do(() => ZenkInventoryService.Instance!.UpdateChangedProperties()));
        await _client.Reconnect();
        Assert.Equal(3, Counter());

        _server.On("setInventoryItemsProperties", (object?)null);
        await _client.Do(() => ZenkInventoryService.Instance!.UpdateChangedProperties());
        // Calls are recorded in order, so the last one is the upload. Its first parameter is an
        // array with one serialised entry per changed item.
        var sent = InventoryItemProperties.Parser.ParseFrom(_server.Calls.Last().Params[0].Array[0]);
        Assert.Equal((7, 3), (sent.Id, sent.Properties["stattrack_value"].IntValue));
        Assert.Equal(3, Counter());
        Assert.Throws<ZenkInventoryException>(() =>
            _client.Do(() => ZenkInventoryService.Instance!.SetInventoryItemProperty(7, "charm", 1))
        );

        int Counter() =>
            _client.Do(() => ZenkInventoryService.Instance!.GetInventoryItem(7).ItemProperties.GetIntProperty("stattrack_value", 0));
    }

    [Fact]
    public async Task Nothing_is_bought_that_has_no_price()
    {
        // The scripted definition of the skin sets no price, so the purchase has to fail in the
        // client; the check below shows that no request went out.
        await Assert.ThrowsAsync<ZenkInventoryException>(() =>
            _client.Do(() => ZenkInventoryService.Instance!.BuyInventoryItems(Skin, 1, 102, true))
        );
        Assert.DoesNotContain("buyInventoryItem", _server.CalledMethods);
    }

    [Fact]
    public async Task A_sale_is_open_even_if_its_event_arrives_before_the_answer()
    {
        var opened = new OpenRequest
        {
            Id = "S",
            ItemDefinitionId = Skin,
            Type = MarketRequestType.SaleRequest,
            Price = 10,
            Quantity = 1,
        };
        _server.On(
            "createSaleRequest",
            _ =>
            {
                // The event is pushed from inside the handler, so it is sent before the answer
                // that tells the client the id S.
                _server.Push(
                    "MarketplaceRemoteEventListener",
                    "onPlayerRequestOpened",
                    new OnPlayerRequestOpenedEvent { Request = opened }
                );
                // Leaves the client time to process the event while CreateSaleRequest is still
                // waiting; without the pause both could be handled together.
                Thread.Sleep(150);
                return "S";
            }
        );
        await _client.Do(() => ZenkMarketplaceService.Instance!.CreateSaleRequest(7, 10));
        // The event and the answer both stand for request S. Together they must give exactly one
        // open request, and none may be left among those in processing.
        await Until(() => _client.Do(() => ZenkMarketplaceService.Instance!.GetOpenRequests(ZenkMarketplaceRequestType.Sale).Length) == 1);
        Assert.Empty(_client.Do(() => ZenkMarketplaceService.Instance!.GetProcessingRequests(ZenkMarketplaceRequestType.Sale)));
        Assert.False(_client.Do(() => ZenkInventoryService.Instance!.IsInventoryItemExists(7)));

        // A closed request has an id of its own; OriginId S is what links it to the open one that
        // has to disappear.
        var closed = new ClosedRequest
        {
            Id = "C",
            OriginId = "S",
            ItemDefinitionId = Skin,
            Type = MarketRequestType.SaleRequest,
            Reason = ClosingReason.SuccessTransaction,
            Price = 9,
            Quantity = 1,
        };
        _server.Push("MarketplaceRemoteEventListener", "onPlayerRequestClosed", new OnPlayerRequestClosedEvent { Request = closed });
        await Until(() => _client.Do(() => ZenkMarketplaceService.Instance!.GetOpenRequests(ZenkMarketplaceRequestType.Sale).Length) == 0);
        // The player is credited with the price of the closed request, not the 10 that was asked:
        // 100 + 9 = 109.
        Assert.Equal(109, _client.Do(() => ZenkInventoryService.Instance!.GetCurrencyAmount(102)));
    }

    [Fact]
    public async Task A_player_who_cannot_leave_a_clan_is_still_a_member()
    {
        _server.On("getClan", new Clan { Id = "C", Name = "Foxes" }).On("leaveClan", new Failure { Code = 2023 });
        // The clan was scripted after the sign-in, so the client has to load its data again to
        // know about it.
        await _client.Reconnect();
        // Code 2023 arrives as this exception type. The membership may only be removed after a
        // successful answer, so the clan must still be there afterwards.
        await Assert.ThrowsAsync<ChangeClanLeaderIsNotAllowedRpcException>(() =>
            _client.Do(() => ZenkClanService.Instance!.LeaveClanAsync())
        );
        Assert.Equal("Foxes", _client.Do(() => ZenkClanService.Instance!.GetClan().Name));
    }

    [Fact]
    public async Task Avatars_are_loaded_in_one_request_and_stored_only_in_their_folder()
    {
        // Answers with one picture per requested id, which lets a single call serve several
        // avatars.
        _server.On(
            "getAvatars",
            call =>
                Korvanth
                    .RpcSupport.Protobuf.StringArray.Parser.ParseFrom(call.Params[0].One)
                    .Value.Select(id => new AvatarBinary { Id = id, Avatar = ByteString.CopyFromUtf8("picture of " + id) })
                    .ToArray()
        );
        // A fresh id for each run, so that a picture cached on disk by an earlier run cannot stand
        // in for the request.
        var id = Guid.NewGuid().ToString("N");
        // The second id would lead out of the cache folder if it were used as a file name.
        var avatars = new[] { new ZenkAvatar(id, null), new ZenkAvatar("../" + id, null) };
        // Both loads start within one Do, so they can be gathered into the one getAvatars call
        // that is expected below.
        _client.Do(() =>
        {
            foreach (var avatar in avatars)
                ZenkAvatarService.Instance!.LoadAvatarAsync(avatar, Korvanth.Zenk.ZenkCacheMode.Use);
        });
        // The avatar with the odd id still gets its picture; only storing it on disk is refused.
        await Until(() => avatars.All(avatar => avatar.Data != null));
        Assert.Single(_server.CalledMethods, "getAvatars");
        _client.Do(() =>
        {
            var service = ZenkAvatarService.Instance!;
            Assert.Equal("picture of " + id, System.Text.Encoding.UTF8.GetString(service.GetFromCache(id)));
            Assert.False(service.IsCached("../" + id));
            Assert.False(File.Exists(service.GetAvatarPath("../" + id)));
            // The cache outlives the test, so the file has to be removed by hand.
            File.Delete(service.GetAvatarPath(id));
        });
    }
}
