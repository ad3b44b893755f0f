using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Tools;

/// <summary>Takes a level's pictures from the places that its text names, with a screen of the interface before it if one is named.</summary>
internal static class LevelPictures
{
    public static bool Draw(Studio studio, string[] words)
    {
        if (words.Length == 0 || Assets.Load<Level>("Levels/" + words[0]) is not { } level)
        {
            Console.WriteLine("Which level? " + string.Join(", ", Assets.LoadAll<Level>("Levels").Select(l => l.Name)));
            return false;
        }
        Scenes.Load("Levels/" + level.Name, additive: false);
        studio.Step();
        if (words.Contains("fine"))
            foreach (var solid in Scenes.FindAll<BakedSolid>(inactive: false))
                solid.FinishLight();
        string[] screens = [.. words.Where(w => w.Contains('/'))];
        string[] views = [.. words[1..].Except([.. screens, "fine"])];
        foreach (var screen in screens)
            AssetPictures.Make(screen);
        if (screens.Length > 0)
            studio.AwaitPictures();
        foreach (var view in level.All<View>().Where(v => views.Length == 0 || views.Contains(v.Name)))
        {
            LookFrom(studio.Camera, level, view.Name);
            if (!studio.Save($"{level.Name}-{view.Name}"))
                return false;
        }
        return true;
    }

    public static void LookFrom(Camera camera, Level level, string name)
    {
        var view = level.All<View>().First(v => v.Name == name);
        var at = level.Ground(view);
        camera.Transform.Position = at.Translation + new Vector3(0, view.High, 0);
        camera.Transform.EulerAngles = new(view.Pitch, MathF.Atan2(at.M31, at.M33) * Maths.RadToDeg, 0);
    }
}
