/*
 * Creates or joins a match with a random player and loads the game, signing in to the backend
 * first if asked to. OnStarted runs SignIn and Matchmaking in turn, and StartMatch hands OnExit to
 * the game. OnExit loads the scene again, whose OnStarted begins the next round.
 */
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Settings;
using Korvanth.Zenk;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Player;
using PlayerAttributes = Korvanth.Vashmere.Match.PlayerAttributes;

namespace Korvanth.Vashmere.Tools;

/// <summary>Goes straight into a match of one mode on one map. When the match is over, the next one begins.</summary>
public class GameTesting : Component
{
    private const string TestServer = "testfra02";

    [Field]
    public GameMode GameMode = null!;

    [Field]
    public LevelDefinition LevelDefinition = null!;

    [Field]
    public bool IsBot;

    /// <summary>Otherwise only those meet who look for the same <see cref="LobbyName"/>.</summary>
    [Field]
    public bool PublicGame = true;

    [Field]
    public string LobbyName = "";

    /// <summary>Signs in first.</summary>
    [Field]
    public bool ConnectToZenk;

    [Field]
    public ZenkEnvironment ZenkEnvironment;

    [Field]
    private bool _enableLog = true;

    /// <summary>What it comes back to.</summary>
    protected virtual string SceneName => nameof(GameTesting);

    protected override void OnCreated()
    {
        EngineLog.Enabled = _enableLog;
        SettingsManager.EnsureCreated();
    }

    protected override async void OnStarted()
    {
        // Nobody can await an async void method, so a failure has to be caught and logged here.
        try
        {
            if (ConnectToZenk)
                await SignIn(TestAccounts.Load()[0].Token);
            await Matchmaking();
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, this);
        }
    }

    public async Task SignIn(string token)
    {
        EngineLog.Info("Connecting to zenk");
        // The two steps are checked separately: a backend that is initialised but no longer
        // connected just needs the sign-in. Without a home server the first step throws, which
        // ends the attempt in OnStarted.
        if (!ZenkPlayerApi.IsInitialized)
        {
            var home = HomeServer.Current ?? throw new InvalidOperationException("Nobody has said where the backend is.");
            // Opening runs on a worker thread so that the frames go on meanwhile.
            BackendLifeline.Begin(ZenkEnvironment, HomeServer.Join(await Task.Run(home.Open)));
        }
        if (!ZenkPlayerApi.Instance.IsConnectedAndReady)
        {
            ZenkEngineApi.SetZenkIp();
            var device = new Korvanth.Zenk.DeviceInfo { DeviceId = Device.Id, DeviceModel = Device.Model };
            await ZenkPlayerApi.Instance.SignInAsync(new TokenCredential(token), device);
            Regions.Initialize();
        }
        EngineLog.Info("Connected successfully");
    }

    public async Task Matchmaking()
    {
        var player = PlayerAttributes.CreateRandom(IsBot);
        // IsInitialized is asked first, so Instance is not touched before there is a backend.
        var isSignedIn = ZenkPlayerApi.IsInitialized && ZenkPlayerApi.Instance.IsConnectedAndReady;
        var match = new CreateOptions(GameMode)
        {
            RoomName = PublicGame ? LevelDefinition.Name : LobbyName,
            Levels = [LevelDefinition],
            UserId = isSignedIn ? ZenkPlayerService.Instance!.Player!.Id : $"Unknown{Rand.Range(0, 10000)}",
            PlayerName = player.Name,
        };
        await MatchmakingManager.Instance.CreateOrJoin(TestServer, match, null, default);
        StartMatch(player);
    }

    protected void StartMatch(PlayerAttributes player) => CutSceneManager.Begin(() => GameManager.LoadGame(player, OnExit));

    /// <summary>
    /// Runs for a finished and a broken-off match alike. An error is logged and does not stop the
    /// next round; a subclass chooses the scene through SceneName.
    /// </summary>
    private void OnExit(bool finished, string? error)
    {
        if (!string.IsNullOrEmpty(error))
            EngineLog.Error(error);
        Scenes.Load(SceneName, additive: false);
    }
}
