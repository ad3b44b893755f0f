using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Tools;

/// <summary>Takes a level's pictures from the places that its text names.</summary>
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
        foreach (var view in level.All<View>().Where(v => words.Length == 1 || words.Contains(v.Name)))
        {
            var at = level.Ground(view);
            var place = studio.Camera.Transform;
            place.Position = at.Translation + new Vector3(0, view.High, 0);
            place.EulerAngles = new(view.Pitch, MathF.Atan2(at.M31, at.M33) * Maths.RadToDeg, 0);
            if (!studio.Save($"{level.Name}-{view.Name}"))
                return false;
        }
        return true;
    }
}
