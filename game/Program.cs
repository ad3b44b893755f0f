using Korvanth.Vashmere.Start;

// dotnet run --project game -- [LEVEL]
using var app = new App(new AppOptions { Headless = false });
using (app.Enter())
    Stroll.Begin(args.Length > 0 ? args[0] : "Saltgate");
app.Run();
