using System.Collections.Concurrent;
using System.Net;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Main;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Practice;

/// <summary>Starts bots for the rooms and ranked searches of this computer, so that players do not wait alone for a match.</summary>
/// <param name="accounts">The folder with the accounts of bots for ranked matches.</param>
public sealed class PracticeHost(string? accounts = null) : IPracticeHost, IPracticePlayers, IDisposable
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(1);

    private readonly ConcurrentDictionary<PracticePlayer, bool> _players = [];

    /// <summary>Wait in matches of their own.</summary>
    private readonly ConcurrentDictionary<CasualPracticePlayer, bool> _waiting = [];

    /// <summary>By the number of the account.</summary>
    private readonly ConcurrentDictionary<int, RankedPracticePlayer> _ranked = [];

    private volatile string _latestRoom = "";
    private int _warnings;

    /// <summary>The servers of this process. Without them, bots have no accounts.</summary>
    public Func<GameServers?> Servers { get; set; } = () => null;

    /// <summary>Called when the last bot has gone.</summary>
    public Action Emptied { get; set; } = () => { };

    public void RoomWanted(string name, string gameVersion, int count)
    {
        _latestRoom = name;
        // This machine has enough to do with one match.
        foreach (var player in _waiting.Keys.Where(player => player.Room != name))
            player.Leave();
        for (var i = 0; i < count; i++)
            Start(new CasualPracticePlayer(name, CallPerson, () => _latestRoom), () => { });
    }

    private PracticeAccount? CallPerson() => Servers()?.Backend.CallPerson();

    public void PersonWanted(string room, PracticeAccount person) => Start(new CasualPracticePlayer(room, () => person), () => { });

    public void MatchWanted(PracticeAccount person)
    {
        var player = new CasualPracticePlayer(room: null, () => person);
        _waiting[player] = true;
        Start(player, () => _waiting.TryRemove(player, out _));
    }

    public void PlayersWanted(string profile, string[] conditions, int count)
    {
        if (accounts == null || Servers() is not { } servers)
            return;
        // The metrics are only about people.
        var backend = HomeServer.ToSettings(servers.JoinFile with { Host = IPAddress.Loopback.ToString(), MetricsPort = 0 });
        Directory.CreateDirectory(accounts);
        // Bots that were called before may still be on their way.
        for (var missing = count - _ranked.Values.Count(player => !player.IsInQueue); missing > 0; missing--)
        {
            var number = Enumerable.Range(1, int.MaxValue).First(number => !_ranked.ContainsKey(number));
            var player = new RankedPracticePlayer(backend, Path.Combine(accounts, $"{number}.pem"), profile, conditions);
            _ranked[number] = player;
            Start(player, () => _ranked.TryRemove(number, out _));
        }
    }

    public bool IsPractice(string playerId) => _ranked.Values.Any(player => player.Id == playerId);

    private void Start(PracticePlayer player, Action ended)
    {
        _players[player] = true;
        player.RoomsPort = Servers()?.RoomsPort ?? PhotonConstants.EuropePort;
        player.FellBehind = WarnOnce;
        player.Start(() =>
        {
            _players.TryRemove(player, out _);
            ended();
            if (_players.IsEmpty)
                Emptied();
        });
    }

    private void WarnOnce(int frames)
    {
        if (Interlocked.Increment(ref _warnings) == 1)
            Console.Error.WriteLine(
                $"This computer is too slow for its bots: they only see {frames} frames a second and play badly. \"Bots\": false in backend.json turns them off."
            );
    }

    /// <summary>All bots leave their rooms and delete their folders. Bots that are still loading a level are not waited for.</summary>
    public void Dispose()
    {
        foreach (var player in _players.Keys)
            player.Leave();
        SpinWait.SpinUntil(() => _players.IsEmpty, _patience);
    }
}
