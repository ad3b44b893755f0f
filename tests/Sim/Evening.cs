/*
 * Plays whole matches in simulated time to find errors. Client 0 is the person, who uses the menu
 * and is then steered by a PracticeMind, and the other clients wait for the servers to ask for
 * bots. Play repeats Step, which advances all clients by one frame, sends waiting bots into rooms
 * and lets Observe follow the person's match. Requests arrive through the host methods and only
 * fill queues, which SendBots empties. Faults gather in the tally and decide the exit code.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Korvanth.Rooms.Match;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Menu;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Zenk.Server;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <param name="LongestMatch">Seconds after which a match without rounds is ended, to save time.</param>
/// <param name="Pictures">A folder for pictures of the person's screen, or null.</param>
internal sealed record EveningPlan(
    string Mode,
    int Players,
    int Matches,
    int Seed,
    double LongestMatch,
    string? Pictures,
    int Width,
    int Height
)
{
    /// <summary>The last three may be left out.</summary>
    public static EveningPlan Parse(string[] words)
    {
        // For example, 1920x1080 becomes a width of 1920 and a height of 1080. Since the words are
        // read by position, a size needs the two optional words before it.
        int[] size = words.Length > 6 ? [.. words[6].Split('x').Select(int.Parse)] : [1280, 720];
        return new(
            words[0],
            int.Parse(words[1]),
            int.Parse(words[2]),
            int.Parse(words[3]),
            words.Length > 4 ? double.Parse(words[4]) : double.MaxValue,
            words.Length > 5 ? words[5] : null,
            size[0],
            size[1]
        );
    }
}

/// <summary>A person presses PLAY and plays several matches with the bots that the servers add. A bot controls the person too.</summary>
internal sealed class Evening : IPracticeHost, IPracticePlayers, IDisposable
{
    /// <summary>
    /// Seconds of simulated time that one state may last before the evening is given up. The
    /// shorter limit below is for the time without a match.
    /// </summary>
    private const double LongestPhase = 900;
    private const double LongestPause = 120;

    private readonly TextWriter _output;
    private readonly EveningPlan _plan;
    private readonly Tally _tally = new();
    private readonly Bench _bench;
    private readonly MenuBed _menu;

    /// <summary>The numbers of the clients without a match, and of those whose match has just ended.</summary>
    private readonly Stack<int> _idle = [];
    /// <summary>
    /// Filled while a client runs its own code, which is no time to replace it. SendBots does that
    /// in the next step.
    /// </summary>
    private readonly List<int> _leaving = [];
    private readonly ConcurrentQueue<CasualPracticePlayer> _rooms = [];
    private readonly ConcurrentQueue<RankedPracticePlayer> _searches = [];

    /// <summary>By the number of the account.</summary>
    private readonly ConcurrentDictionary<int, RankedPracticePlayer> _ranked = [];
    private readonly Idlers _idlers;
    private readonly Meetings _meetings;
    /// <summary>
    /// Holds a key file for each ranked account. A number that becomes free is used again, and so
    /// is its file.
    /// </summary>
    private readonly string _accounts = TemporaryFolder.Create();
    private readonly PracticeMind _hands;
    private double _now;
    private byte _state;
    private double _stateSince;
    private int _ended;

    /// <summary>
    /// Keeps the button from being clicked again while the dialog is still open. Pressing PLAY
    /// resets it.
    /// </summary>
    private bool _hasAccepted;
    private readonly Album? _album;

    private Evening(TextWriter output, EveningPlan plan)
    {
        (_output, _plan) = (output, plan);
        var players = plan.Players;
        _bench = new Bench(
            players,
            i => new AppOptions
            {
                Seed = plan.Seed * 100 + i + 1,
                Width = plan.Width,
                Height = plan.Height,
            }
        )
        {
            FrameTime = 1 / 30.0,
            RoomOptions = new RoomServerOptions { PracticeHost = this, PracticeTarget = players },
            SetUpBackend = options => options with { PracticePlayers = this, RankedTeamSize = players / 2 },
        };
        _idlers = new Idlers(_tally, players);
        _meetings = new Meetings(_tally, players);
        foreach (var client in _bench.Clients)
            SetUp(client);
        if (plan.Pictures != null)
        {
            Directory.CreateDirectory(plan.Pictures);
            // Must follow SetUp, which has just set 3 for all clients.
            Person.Do(() => Quality.MaxLod = 0);
            _album = new Album(Person, plan.Pictures);
        }
        _menu = new MenuBed(new Residents(_bench, "Ada"), players: 1);
        // Counts down so that the lowest number is on top: with four players 3, 2 and 1 are
        // pushed, and bot 1 is sent first.
        for (var i = players - 1; i > 0; i--)
        {
            _idle.Push(i);
            LetIntoRooms(_bench[i]);
        }
        Person.ForgivesErrors = true;
        _hands = Person.Do(() =>
        {
            var mind = new SceneObject("Mind", typeof(PracticeMind));
            mind.KeepAcrossScenes();
            return mind.GetComponent<PracticeMind>()!;
        });
    }

    private Client Person => _bench[0];

    private void SetUp(Client client) =>
        client.Do(() =>
        {
            Recipes.Open();
            Quality.MaxLod = 3;
            EngineLog.Written += NoteError;
        });

    private void LetIntoRooms(Client bot)
    {
        bot.ForgivesErrors = true;
        bot.Do(() => EmbeddedRooms.Port = _bench.RoomPort);
    }

    /// <returns>1 if there were errors.</returns>
    public static int Play(TextWriter output, EveningPlan plan)
    {
        using var evening = new Evening(output, plan);
        return evening.Play();
    }

    private int Play()
    {
        var started = Stopwatch.GetTimestamp();
        // With this level, all modes are unlocked.
        _menu.SetLevel(0, 20);
        // One more match must have begun after the last one that counts.
        while (_ended < _plan.Matches || _state is None or >= Winners)
        {
            // The time counts from the last change of state, so a long evening is fine as long as
            // something happens. Stopping here adds a fault, and Play returns 1.
            if (_now - _stateSince > (_state == None ? LongestPause : LongestPhase))
            {
                _tally.AddFault($"nothing happens after state {_state}");
                break;
            }
            // True at the start and whenever the person is back in the menu. Texts of dialogs that
            // are open at this moment are noted as faults before the next search begins.
            if (_state == None && Person.Find<PlayController>() != null && !IsSearching())
            {
                TellDialogs();
                _hasAccepted = false;
                _menu.Play(0, _plan.Mode == "RankedDefuse" ? "Ranked" : _plan.Mode);
            }
            if (!_hasAccepted && Person.Do(() => RankedConfirmationDialog.Instance is { IsOpened: true }))
            {
                _hasAccepted = true;
                _menu.Click(0, "Card/Accept");
            }
            Step();
        }
        _tally.Print(_output, $"{_ended} matches of {_plan.Mode} with {_plan.Players} players");
        _output.WriteLine($"{_now:0} s in {Stopwatch.GetElapsedTime(started).TotalSeconds:0} s");
        return _tally.HasFaults ? 1 : 0;
    }

    private bool IsSearching() =>
        Person.Do(() => PhotonNetwork.inRoom || GameManager.IsInGame || PlayController.Instance!.PlayButton.IsSearching);

    private void TellDialogs()
    {
        foreach (
            var text in Person.Do(() =>
                Scenes.FindAll<Dialog>().SelectMany(dialog => dialog.GetComponentsInChildren<Label>()).Select(label => label.Text).ToArray()
            )
        )
            _tally.AddFault($"the menu says: {text}");
    }

    /// <summary>
    /// The order matters: the frame runs first, then ended bots are replaced and new ones sent, and
    /// Observe sees the result at the end.
    /// </summary>
    private void Step()
    {
        _bench.Step();
        _now += _bench.FrameTime;
        // The backend needs real time.
        if (_state is None or >= Winners)
            Thread.Sleep(3);
        SendBots();
        Person.Do(() =>
        {
            if (PlayerControls.Instance is not { } controls)
                return;
            // Checked in every step, because controls only exist during a match and may start with
            // another source.
            if (controls.SourceType != InputSource.InputSimulator)
                controls.SetSimulator(_hands);
            if (_plan.Pictures != null)
                Album.DrawEverything();
        });
        Observe();
        // Observe resets the time with each change of state, so only an unbroken stretch of
        // Playing counts. Until the new state arrives, each step asks for it again.
        if (_state == Playing && _now - _stateSince > _plan.LongestMatch)
            Person.Do(() =>
            {
                var end = new Hashtable();
                end.SetRouteToGameStateId(Winners);
                PhotonNetwork.room!.SetCustomProperties(end);
            });
    }

    private void SendBots()
    {
        // As in the game, a bot's client ends with its match, and the next bot has a new one.
        foreach (var i in _leaving)
        {
            var client = _bench.Replace(i);
            SetUp(client);
            LetIntoRooms(client);
            _idle.Push(i);
        }
        _leaving.Clear();
        // The check for a free client comes first. The other way round, a player would be taken
        // from the queue and lost when nobody is idle.
        while (_idle.Count > 0 && _rooms.TryDequeue(out var casual))
            Send(casual, () => { });
        // Removing the entry frees the number of the account for PlayersWanted.
        while (_idle.Count > 0 && _searches.TryDequeue(out var ranked))
            Send(ranked, () => _ranked.TryRemove(_ranked.First(player => player.Value == ranked)));
    }

    private void Send(PracticePlayer player, Action ended)
    {
        var i = _idle.Pop();
        var isOver = false;
        _bench[i]
            .Do(() =>
                player.Join(() =>
                {
                    // The end may be reported more than once. A second pass would put the client
                    // into the list twice, so it would be replaced twice and its number would be
                    // idle twice.
                    if (isOver)
                        return;
                    isOver = true;
                    ended();
                    _leaving.Add(i);
                })
            );
    }

    private void Observe()
    {
        // Without a room or a game the state is None, which the other methods read as being in the
        // menu.
        var state = Person.Do(() => GameController.HasInstance && PhotonNetwork.inRoom ? GameController.Instance.CurrentStateId : None);
        if (state != _state)
        {
            // Only the change to Statistics counts, so a match is counted once however long that
            // state lasts. The person is still in the room, and the scores can be read.
            if (state == Statistics)
                OnEnded();
            _output.WriteLine(
                $"{_now, 7:0.0} {_state} -> {state}, {Person.Do(() => PhotonNetwork.inRoom ? PhotonNetwork.playerList.Length : 0)} players"
            );
            (_state, _stateSince) = (state, _now);
        }
        _album?.Watch(_now, state);
        for (var i = 0; i < _bench.Clients.Count; i++)
        {
            // A copy for each pass, because a lambda would otherwise capture the loop variable
            // itself.
            var who = i;
            _bench[i].Do(() => _idlers.Watch(who, state, _now));
            _bench[i].Do(() => _meetings.Watch(who, state, _now));
        }
    }

    private void OnEnded()
    {
        _ended++;
        _tally.Results.Add(
            Person.Do(() =>
                $"{PhotonNetwork.room!.GetTeamScore(Team.Ct)} : {PhotonNetwork.room!.GetTeamScore(Team.Tr)} after {_now:0} s"
                + $" ({PhotonNetwork.playerList.Length} players, {PhotonNetwork.playerList.Sum(player => player.GetKills())} kills)"
            )
        );
        _output.WriteLine(_tally.Results[^1]);
    }

    /// <summary>
    /// Hears the log of every client that went through SetUp. Only errors become faults.
    /// </summary>
    private void NoteError(LogLine line)
    {
        if (line.Level != LogLevel.Error)
            return;
        _tally.AddFault(line.Text);
        _output.WriteLine($"{_now:0} s, state {_state}: {line}");
    }

    public void RoomWanted(string name, string gameVersion, int count)
    {
        for (var i = 0; i < count; i++)
            _rooms.Enqueue(new CasualPracticePlayer(name, () => null));
    }

    public void PlayersWanted(string profile, string[] conditions, int count)
    {
        // Ranked players who aren't in the queue count as already on their way. If 5 are wanted
        // and 2 of those exist, 3 are added, and with more than enough the loop doesn't run.
        for (var missing = count - _ranked.Values.Count(player => !player.IsInQueue); missing > 0; missing--)
        {
            // The smallest free number: if 1 and 3 are taken, it is 2.
            var number = Enumerable.Range(1, int.MaxValue).First(number => !_ranked.ContainsKey(number));
            var player = new RankedPracticePlayer(GetBackend(), Path.Combine(_accounts, $"{number}.pem"), profile, conditions);
            _ranked[number] = player;
            _searches.Enqueue(player);
        }
    }

    /// <summary>
    /// Read from the running backend, since its port and keys are only known once it has started.
    /// </summary>
    private Korvanth.Zenk.ZenkSettings GetBackend() =>
        new()
        {
            GameId = "vashmere",
            Key = _bench.Backend.Settings.Key,
            Iv = _bench.Backend.Settings.Iv,
            ServerKey = _bench.Backend.Identity.PublicKey,
            Port = _bench.Backend.Port,
        };

    public bool IsPractice(string playerId) => _ranked.Values.Any(player => player.Id == playerId);

    /// <summary>
    /// Like RoomWanted, but the bot joins with the given account and not without one.
    /// </summary>
    public void PersonWanted(string room, PracticeAccount person) => _rooms.Enqueue(new CasualPracticePlayer(room, () => person));

    /// <summary>All accounts already take part in these matches.</summary>
    public void MatchWanted(PracticeAccount person) { }

    public void Dispose() => _menu.Dispose();
}
