using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Start;
using Korvanth.Vashmere.Tools;
using Korvanth.Workshop;

// dotnet run --project game -- [LEVEL]
LogFile.Begin();
EarlyCompilation.Begin();
using var practice = new PracticeHost();
using var app = new App(new AppOptions { Headless = false });
using (app.Enter())
{
    Recipes.Open();
    EmbeddedRooms.Enable(new RoomServerOptions { PracticeHost = practice });
    LevelTesting.Begin(LevelCatalog.GetLevel(args.Length > 0 ? args[0] : "Saltgate"));
}
app.Run();
