using Korvanth.Workshop;

namespace Korvanth.Tools;

/// <summary>A client without a window, with all of the game's content and a camera for pictures.</summary>
internal sealed class Studio : IDisposable
{
    private const string Folder = "out";

    private readonly string _data = TemporaryFolder.Create();
    private readonly IDisposable _entered;

    public App App { get; }
    public Camera Camera { get; }

    /// <param name="size">The size of the window, such as "1680x1050".</param>
    public Studio(string? quality, string? size)
    {
        int[] sides = [.. (size ?? "1280x720").Split('x').Select(int.Parse)];
        App = new App(
            new AppOptions
            {
                DataFolder = _data,
                Seed = 1,
                Width = sides[0],
                Height = sides[1],
            }
        );
        _entered = App.Enter();
        Recipes.Open();
        Quality.Level = Enum.Parse<QualityLevel>(quality ?? "High", ignoreCase: true);
        Camera = new SceneObject("Eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        Camera.SceneObject.KeepAcrossScenes();
        Camera.FieldOfView = 58;
        Directory.CreateDirectory(Folder);
    }

    public void Step(int frames = 3)
    {
        for (int i = 0; i < frames; i++)
            App.Step(1 / 60.0);
    }

    /// <summary>Waits for the pictures of items, which are drawn by background threads.</summary>
    public void AwaitPictures()
    {
        do
        {
            Step();
            Thread.Sleep(20);
        } while (!Recipes.FinishPictures());
    }

    /// <summary>Saves what the camera and the canvases show.</summary>
    /// <param name="settle">The number of frames to wait before.</param>
    public bool Save(string name, int settle = 3)
    {
        Step(settle);
        var file = FileOf(name);
        var isSaved = App.SavePicture(file);
        Console.WriteLine(isSaved ? file : "Nothing can be drawn here: there is no screen, or no OpenGL 3.3.");
        return isSaved;
    }

    public static string FileOf(string picture) => Path.Combine(Folder, picture.Replace('/', '-') + ".png");

    public void Dispose()
    {
        App.Dispose();
        _entered.Dispose();
    }
}
