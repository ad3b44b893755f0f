/*
 * Places the named effects in a row 5 m in front of the match camera of a level, starts them
 * together, lets the game run for the given time and saves what the camera sees. The first word is
 * the time in seconds, and the others are asset paths.
 */
using System.Globalization;
using Korvanth.Workshop.Levels;

namespace Korvanth.Tools;

/// <summary>Plays effects side by side in a level and takes a picture after the given time.</summary>
internal static class EffectPictures
{
    public static bool Draw(Studio studio, string[] words)
    {
        if (words.Length < 2 || !float.TryParse(words[0], CultureInfo.InvariantCulture, out var seconds))
        {
            Console.WriteLine("After how many seconds, and which effects?");
            return false;
        }
        Scenes.Load("Levels/Saltgate", additive: false);
        studio.Step();
        LevelPictures.LookFrom(studio.Camera, Assets.Load<Level>("Levels/Saltgate")!, "match");
        var eye = studio.Camera.Transform;
        for (int i = 1; i < words.Length; i++)
        {
            if (Assets.Load<SceneObject>(words[i]) is not { } template)
            {
                Console.WriteLine($"There is no {words[i]}.");
                return false;
            }
            var effect = EngineObject.Clone(template);
            // Spreads the effects evenly around the middle of the view. Three effects make four
            // words, so they stand at -2, 0 and 2 m; a single one stands at 0.
            var aside = (i - words.Length / 2f) * 8 / words.Length;
            effect.Transform.Position = eye.Position + eye.Forward * 5 + eye.Right * aside;
            effect.Transform.Rotation = Maths.LookRotation(-eye.Forward * 0.4f + eye.Right);
            effect.GetComponent<ParticleEffect>()?.Play();
        }
        // One step is a sixtieth of a second, so 0.5 s makes 30 steps. A remaining fraction is cut
        // off.
        studio.Step((int)(seconds * 60));
        return studio.Save($"effects-{Path.GetFileName(words[1])}-{words[0]}", settle: 0);
    }
}
