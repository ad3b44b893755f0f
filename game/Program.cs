using Korvanth.Vashmere.Start;
using Korvanth.Workshop;

// dotnet run --project game -- [LEVEL]
using var app = new App(new AppOptions { Headless = false });
using (app.Enter())
{
    Recipes.Open();
    Stroll.Begin(args.Length > 0 ? args[0] : "Saltgate");
}
app.Run();
