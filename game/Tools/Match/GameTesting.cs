using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Settings;
using Korvanth.Zenk;
using Korvanth.Zenk.Player;
using PlayerAttributes = Korvanth.Vashmere.Match.PlayerAttributes;

namespace Korvanth.Vashmere.Tools;

/// <summary>Starts a match of one mode on one map without the menu. When it is over, the next one begins.</summary>
public class GameTesting : Component
{
    [Field]
    public GameMode GameMode = null!;

    [Field]
    public LevelDefinition LevelDefinition = null!;

    [Field]
    public bool IsBot;

    /// <summary>If false, only players with the same <see cref="LobbyName"/> play together.</summary>
    [Field]
    public bool PublicGame = true;

    [Field]
    public string LobbyName = "";

    /// <summary>Whether to sign in first.</summary>
    [Field]
    public bool ConnectToZenk;

    [Field]
    public ZenkEnvironment ZenkEnvironment;

    /// <summary>Whether to play with <see cref="_gameMission"/>.</summary>
    [Field]
    public bool ExecuteMission;

    private static readonly Log _log = Log.GetLogger(nameof(GameTesting));

    [Field]
    private GameMission _gameMission = new();

    /// <summary>Whether to play in a region for tests. Other regions are only known after the sign-in.</summary>
    [Field]
    public bool TestRegion = true;

    [Field]
    private bool _enableLog = true;

    /// <summary>The scene to load after the match.</summary>
    protected virtual string SceneName => nameof(GameTesting);

    protected override void OnCreated()
    {
        EngineLog.Enabled = _enableLog;
        _log.Info($"Device {Device.Id}");
        SettingsManager.EnsureCreated();
    }

    protected override async void OnStarted()
    {
        try
        {
            if (ConnectToZenk)
                await SignIn(TestAccounts.Load()[0].Token);
            await Matchmaking();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    public Task SignIn(string token) => TestAccounts.SignIn(ZenkEnvironment, token);

    public async Task Matchmaking()
    {
        var player = PlayerAttributes.CreateRandom(IsBot);
        var isSignedIn = ZenkPlayerApi.IsInitialized && ZenkPlayerApi.Instance.IsConnectedAndReady;
        var match = new FindFilter(GameMode)
        {
            SkipWaitForPlayers = true,
            Levels = [LevelDefinition],
            LobbyName = PublicGame ? null : LobbyName,
            SandboxFilter = SandboxFilter.False,
            UserId = isSignedIn ? ZenkPlayerService.Instance!.Player!.Id : $"Unknown{Rand.Range(0, 10000)}",
            PlayerName = player.Name,
        };
        var servers = isSignedIn ? Regions.GetRegions() : Regions.TestServers;
        var server = servers.FirstOrDefault(server => Regions.IsPublicRegion(server.Location) != TestRegion) ?? servers[0];
        await MatchmakingManager.Instance.Find(server.Location, match, null, default);
        StartMatch(player);
    }

    protected void StartMatch(PlayerAttributes player) =>
        CutSceneManager.Begin(() => GameManager.LoadGame(ExecuteMission ? _gameMission : null, player, OnExit));

    private void OnExit(bool finished, string? error)
    {
        if (!string.IsNullOrEmpty(error))
            _log.Error(error);
        Scenes.Load(SceneName, additive: false);
    }
}
