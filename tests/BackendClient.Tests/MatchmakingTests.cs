/*
 * Tests searches for a match against a scripted server, and the conversion of a found match into
 * ranked teams and clans. xUnit creates a new instance for each test, so each has its own server
 * and client, and InitializeAsync signs in before the test begins. Search starts a search and
 * hands it back unfinished; the test then pushes events to the listener and checks how the search
 * ends. Progress arrives through Report on the client's main thread and is collected in a queue
 * that the test reads.
 */
using System.Collections.Concurrent;
using Korvanth.RpcSupport;
using Korvanth.Zenk;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Matchmaking.Api.Exceptions;
using Korvanth.Zenk.Matchmaking.Protobuf;
using Korvanth.Zenk.Protobuf;
using static BackendClient.Tests.Eventually;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;
using Group = Korvanth.Zenk.Matchmaking.Protobuf.Group;
using Player = Korvanth.Zenk.Matchmaking.Protobuf.Player;

namespace BackendClient.Tests;

public sealed class MatchmakingTests : IAsyncLifetime
{
    private const string Listener = "MatchmakingRemoteListener";

    private readonly ScriptedServer _server = new ScriptedServer().On("encryptedAuth", new GoogleAuthResponse { Ticket = "T" });
    private readonly GameClient _client;
    private readonly ConcurrentQueue<ZenkMatchmakingProgressEvent> _progress = new();

    /// <summary>
    /// Of the four players only b is unconfirmed, which gives the counts 4 and 3 and the single
    /// unconfirmed player in the tests. The tests share this object, so one that needs other data
    /// has to change a clone.
    /// </summary>
    private static readonly MatchGroup _match = new()
    {
        FilterCondition = "Sandstone",
        Teams = { Team(("a", true), ("b", false)), Team(("c", true), ("d", true)) },
    };

    public MatchmakingTests() => _client = new GameClient(_server);

    public Task InitializeAsync() => _client.SignIn();

    public Task DisposeAsync()
    {
        _client.Dispose();
        _server.Dispose();
        return Task.CompletedTask;
    }

    [Fact]
    public async Task A_search_goes_from_the_start_through_its_confirmation_to_the_match()
    {
        var search = await Search();
        var start = MatchmakingRequest.Parser.ParseFrom(_server.Calls.Last().Params[0].One);
        Assert.Equal(("local_ranked_defuse", "", 1), (start.Profile, start.GroupId, start.GroupSize));
        Assert.Equal(["Sandstone", "Province"], start.Filter.Conditions);

        // These ids are reported as GroupWait, Matchmaking and None, in this order. The unknown 15
        // thus still produces a report.
        foreach (var task in new[] { 10, 20, 15 })
            _server.Push(Listener, "onMatchmakingProgress", new OnMatchmakingProgressEvent { TaskId = task });
        _server.Push(Listener, "onMatchmakingProgress", new OnMatchmakingProgressEvent { TaskId = 30, MatchGroup = _match });
        await _client.Do(() => ZenkMatchmakingApi.Instance.ConfirmAsync(default));
        Assert.Equal("confirm", _server.CalledMethods.Last());
        _server.Push(
            Listener,
            "onPlayersConfirmed",
            new OnPlayersConfirmedEvent { MatchGroup = _match, NewConfirmedPlayers = { new Player { Id = "a" } } }
        );
        // Three tasks, the found match and the confirmation make five reports. Waiting for them
        // before the end is pushed ensures that the last one is the confirmation of player a.
        await Until(() => _progress.Count == 5);
        _server.Push(Listener, "onMatchmakingDone", new OnMatchmakingDoneEvent { Id = "Room1", MatchGroup = _match });

        var done = await search;
        Assert.Equal(("Room1", "Sandstone"), (done.Id, done.FilterCondition));
        Assert.Equal(
            [
                ZenkMatchmakingState.GroupWait,
                ZenkMatchmakingState.Matchmaking,
                ZenkMatchmakingState.None,
                ZenkMatchmakingState.Confirmation,
                ZenkMatchmakingState.Confirmation,
            ],
            _progress.Select(report => report.State)
        );
        var last = _progress.Last();
        Assert.Equal((4, 3), (last.MatchGroup!.GetPlayersCount(), last.MatchGroup.GetConfirmedPlayersCount()));
        Assert.Equal("a", Assert.Single(last.NewConfirmedPlayers).Id);
        // The end of a search closes the matchmaking connection only; the player stays connected.
        Assert.Equal(ConnectionState.Disconnected, _client.Do(() => ZenkMatchmakingApi.Instance.ClientService.ConnectionState));
        Assert.True(_client.IsReady);
    }

    [Fact]
    public async Task A_search_ends_with_every_possible_answer_and_the_next_one_starts_normally()
    {
        var search = await Search();
        _server.Push(
            Listener,
            "onMatchmakingFail",
            new OnMatchmakingFailEvent
            {
                Cause = MatchmakingFailCause.GroupMemberDisconnected,
                Message = "gone",
                Group = _match.Teams[0].Groups[0],
            }
        );
        var failed = await Assert.ThrowsAsync<ZenkMatchmakingFailException>(() => search);
        Assert.Equal("Cause: GroupMemberDisconnected, Message: gone", failed.Message);
        // The failure carries the first team's group, in which a is confirmed and b is not.
        Assert.Equal("b", Assert.Single(failed.Fail.Group.GetNotConfirmedPlayers()).Id);
        // The client sends a cancel even when the server itself has ended the search.
        Assert.Equal("cancel", _server.CalledMethods.Last());

        search = await Search();
        // This event has no group, and its cause reaches the caller as Unknown.
        _server.Push(Listener, "onMatchmakingFail", new OnMatchmakingFailEvent { Cause = MatchmakingFailCause.GroupMemberIsNotOneClan });
        var groupless = await Assert.ThrowsAsync<ZenkMatchmakingFailException>(() => search);
        Assert.Equal(ZenkMatchmakingFailCause.Unknown, groupless.Fail.Cause);

        search = await Search();
        // An end without a match group counts as a failure, although it has an id.
        _server.Push(Listener, "onMatchmakingDone", new OnMatchmakingDoneEvent { Id = "Nobody" });
        await Assert.ThrowsAsync<ZenkMatchmakingFailException>(() => search);

        // A normal search at the end shows that the three failures before it left nothing behind
        // that blocks a new one.
        search = await Search();
        _server.Push(Listener, "onMatchmakingDone", new OnMatchmakingDoneEvent { Id = "Room2", MatchGroup = _match });
        Assert.Equal("Room2", (await search).Id);
    }

    [Fact]
    public async Task A_search_can_be_cancelled_refused_or_interrupted()
    {
        using var patience = new CancellationTokenSource();
        var search = await Search(patience.Token);
        // Cancelling ends the caller's task and also tells the server, which the last call shows.
        patience.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => search);
        Assert.Equal("cancel", _server.CalledMethods.Last());

        search = await Search();
        _server.Cut();
        await Assert.ThrowsAsync<ConnectionFailedException>(() => search);

        // The cut closed the player's connection too. The client may notice this a little later,
        // so the test waits for it before it reconnects.
        await Until(() => !_client.IsReady);
        await _client.Reconnect();
        // The client turns this code into a ban exception, and GetUntil reads the text from the
        // parameters. Search still returns normally, because the server records a call before it
        // answers.
        _server.On("start", new Failure { Code = 3004, Params = { ["until"] = "1700000000" } });
        search = await Search();
        Assert.Equal("1700000000", (await Assert.ThrowsAsync<MatchmakingBannedRpcException>(() => search)).GetUntil());

        await _client.Do(() => ZenkPlayerApi.Instance.LogoutAsync());
        // MakeAsync is called directly, because Search would first wait for a start call, and this
        // search is refused for want of a sign-in.
        search = _client.Do(() => ZenkMatchmakingApi.Instance.MakeAsync("p", [], "", 1, null, default));
        Assert.Equal("ZenkPlayer is not authenticated", (await Assert.ThrowsAsync<ZenkException>(() => search)).Message);
    }

    [Fact]
    public void A_found_match_contains_the_teams()
    {
        var ranked = new RankedMatchGroup(_match);
        Assert.Equal(["a", "b", "c", "d"], ranked.GetPlayerIds());
        // The first team has the number 2 and the second the number 1, so a and b get 2, and c and
        // d get 1.
        Assert.Equal([2, 2, 1, 1], ranked.GetPlayerIds().Select(id => (byte)ranked.GetAsPlayers()[id]!));
        Assert.Equal("Player a does not have clanId", Assert.Throws<InvalidOperationException>(ranked.GetAsClans).Message);

        // The clone keeps the clan names out of the shared match, whose players must have no clan
        // in the other checks.
        var clans = _match.Clone();
        // Zip pairs the first team with Foxes and the second with Owls, so Owls holds c and d
        // under team number 1.
        foreach (var (team, name) in clans.Teams.Zip(["Foxes", "Owls"]))
        foreach (var player in team.Groups[0].Players)
            player.ClanId = name;
        var owls = (Korvanth.Rooms.Hashtable)new RankedMatchGroup(clans).GetAsClans()["Owls"]!;
        Assert.Equal((byte)1, owls["team"]);
        Assert.Equal(["c", "d"], (string[])owls["players"]!);

        // A second, empty group in one team is enough to make the conversion to clans fail,
        // although all players have a clan.
        clans.Teams[0].Groups.Add(new Group());
        Assert.Equal("Invalid Clan Groups", Assert.Throws<InvalidOperationException>(new RankedMatchGroup(clans).GetAsClans).Message);
        // A match without teams is already refused by the constructor.
        Assert.Throws<NotSupportedException>(() => new RankedMatchGroup(new MatchGroup()));
    }

    /// <summary>Starts a search. Returns when the service has received it.</summary>
    private async Task<Task<ZenkMatchmakingDone>> Search(CancellationToken ct = default)
    {
        // Earlier searches of the same test remain in the list of calls. With one start call
        // before, the wait below lasts until there are two.
        var before = _server.CalledMethods.Count(method => method == "start");
        var search = _client.Do(() =>
            ZenkMatchmakingApi.Instance.MakeAsync("local_ranked_defuse", ["Sandstone", "Province"], "", 1, Report, ct)
        );
        await Until(() => _server.CalledMethods.Count(method => method == "start") > before);
        // The async method wraps this task in another, so awaiting Search yields the running
        // search and not its result.
        return search;
    }

    /// <summary>
    /// The client calls this for each progress event. The queue is concurrent because the test
    /// reads it from another thread.
    /// </summary>
    private void Report(ZenkMatchmakingProgressEvent progress)
    {
        Assert.True(_client.IsOnMainThread);
        _progress.Enqueue(progress);
    }

    /// <summary>
    /// All players of a team go into a single group, which the tests rely on when they take
    /// Groups[0].
    /// </summary>
    private static TeamGroup Team(params (string Id, bool Confirmed)[] players) =>
        new()
        {
            Groups = { new Group { Players = { players.Select(player => new Player { Id = player.Id, Confirmed = player.Confirmed }) } } },
        };
}
