using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Start;
using Korvanth.Vashmere.Tools;
using Korvanth.Workshop;
using Korvanth.Zenk;

// dotnet run --project game                 the game
// dotnet run --project game -- LEVEL        one level, to try things out
// dotnet run --project game -- SCENE        a scene of content/Tools
// dotnet run --project game -- {…}          the game, started by an invitation or a message
SpareMemory.ReserveLittle();
LogFile.Begin();
EarlyCompilation.Begin();
Assets.ReadAhead("Menu", "UI");
using var practice = new PracticeHost(UserFolder.Open("server/practice").FullName);
var rooms = new RoomServerOptions { PracticeHost = practice, AllowGuests = true };
using var home = new HomeServer(
    GameServers.GetOptions(UserFolder.Open("server").FullName, practice),
    rooms,
    PhotonConstants.EuropePort,
    friendsFolder: UserFolder.Path
);
practice.Servers = () => home.Servers;

var news = args is [['{', ..] text] ? text : null;
if (news != null)
    args = [];

// By the time that the menu asks for it, the backend runs.
if (args.Length == 0)
    _ = Task.Run(home.Open);
try
{
    using (var folder = PlayerFolder.Take(UserFolder.Path))
    using (var app = new App(new AppOptions { Headless = false, DataFolder = folder.Path }))
    {
        using (app.Enter())
        {
            Recipes.Open();
            PausePages.Add(new SettingsPausePage());
            if (
                args is [var name, ..]
                && LevelCatalog.GetAllLevels().FirstOrDefault(level => level.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                    is { } level
            )
            {
                EmbeddedRooms.Enable(rooms);
                LevelTesting.Begin(level);
            }
            else
            {
                HomeServer.Current = home;
                if (news != null)
                    ZenkEngineApi.SetLaunchNotification(news);
                Scenes.Load(args.Length > 0 ? args[0] : MainController.SceneName, additive: false);
            }
        }
        app.Run();
    }
}
catch (NoWindowException refusal)
{
    LogFile.Refuse(refusal.Message);
    return;
}
home.AwaitOthers();
