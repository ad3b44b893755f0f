using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Start;
using Korvanth.Vashmere.Tools;
using Korvanth.Workshop;

// dotnet run --project game                 the game
// dotnet run --project game -- LEVEL        one level, to try things out
LogFile.Begin();
EarlyCompilation.Begin();
using var practice = new PracticeHost();
using var app = new App(new AppOptions { Headless = false });
using (app.Enter())
{
    Recipes.Open();
    EmbeddedRooms.Enable(new RoomServerOptions { PracticeHost = practice });
    if (args is [var level, ..])
        LevelTesting.Begin(LevelCatalog.GetLevel(level));
    else
        Scenes.Load("Main", additive: false);
}
app.Run();
