using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Practice;

/// <summary>A complete client without a window, on its own thread. It plays one match until it is over or the bot is sent away.</summary>
internal abstract class PracticePlayer
{
    private const int FramesPerSecond = 30;

    private static readonly Log _log = Log.GetLogger(nameof(PracticePlayer));

    private volatile bool _isLeaving;

    public int RoomsPort { get; set; }

    /// <summary>Called when the computer is too slow for this bot, with its frames per second.</summary>
    public Action<int> FellBehind { get; set; } = _ => { };

    /// <summary>Joins the room of a match. A failure ends the client.</summary>
    /// <returns>The name and appearance of the bot.</returns>
    protected abstract Task<PlayerAttributes> EnterRoom();

    public void Start(Action ended) =>
        Workers.StartThread(
            "Practice player",
            () =>
            {
                try
                {
                    Play();
                }
                catch (Exception failure)
                {
                    _log.Warning($"A bot has given up: {failure.Message}");
                }
                finally
                {
                    ended();
                }
            }
        );

    public void Leave() => _isLeaving = true;

    private void Play()
    {
        var folder = TemporaryFolder.Create();
        try
        {
            using var app = new App(new AppOptions { DataFolder = folder, MostFps = FramesPerSecond });
            using (app.Enter())
            {
                EngineLog.Written += WriteError;
                Recipes.Open();
                // Each would repeat what the player's own client says. This service turns the log on.
                _ = ApplicationManager.Instance;
                EngineLog.Enabled = false;
                Quality.MaxLod = 3;
                EmbeddedRooms.Port = RoomsPort;
                app.Add(new Leaving(app, this));
                app.Add(new Pace(this));
                _ = Join(app.Quit);
            }
            app.Run();
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void WriteError(LogLine line)
    {
        if (line.Level == LogLevel.Error)
            Console.Error.WriteLine($"A bot: {line}");
    }

    /// <summary>Into the match, with the current client.</summary>
    /// <param name="ended">Told when the match has ended for them, or has never begun.</param>
    public async Task Join(Action ended)
    {
        try
        {
            PhotonNetwork.Client.IsPracticePlayer = true;
            var player = await EnterRoom();
            // The next match is in the same region.
            Regions.UseOnly(PhotonNetwork.room!.GetRegion());
            GameManager.LoadGame(player, (_, _) => ended());
            new SceneObject("Mind", typeof(PracticeMind)).KeepAcrossScenes();
        }
        catch (Exception failure)
        {
            // The place may be taken, or the match may be over.
            _log.Info($"A bot has not found a match: {failure.Message}");
            ended();
        }
    }

    private sealed class Leaving(App app, PracticePlayer player) : IFrameService
    {
        public void Receive()
        {
            if (player._isLeaving)
                app.Quit();
        }

        public void Send() { }
    }

    /// <summary>Notices when the computer can't keep up with the bot. The time in which it loads a level or the computer sleeps does not count.</summary>
    private sealed class Pace(PracticePlayer player) : IFrameService
    {
        /// <summary>In seconds. After a longer frame, the computer has slept.</summary>
        private const int Span = 30,
            LongestFrame = 5;

        private float _since = Time.UnscaledNow;
        private int _frames;

        public void Receive()
        {
            var counts = PhotonNetwork.player.HasLoaded() && Time.UnscaledDelta < LongestFrame;
            _frames++;
            if (counts && Time.UnscaledNow < _since + Span)
                return;
            if (counts && _frames < Span * FramesPerSecond / 2)
                player.FellBehind(_frames / Span);
            (_since, _frames) = (Time.UnscaledNow, 0);
        }

        public void Send() { }
    }
}
