/*
 * Clones the rank screen's test object, runs it for the wanted seconds at 60 steps each, and saves
 * the picture; without a readable number it runs for WholeAnimation.
 */
namespace Korvanth.Tools;

/// <summary>Shows the rank screen after a made-up match.</summary>
internal static class RankPicture
{
    private const float WholeAnimation = 9;

    public static bool Draw(Studio studio, string[] words)
    {
        studio.Camera.Enabled = false;
        EngineObject.Clone(Assets.Load<SceneObject>("Tools/FinalRankTest")!);
        var seconds = words is [var wanted, ..] && float.TryParse(wanted, out var given) ? given : WholeAnimation;
        studio.Step((int)(seconds * 60));
        return studio.Save("rank");
    }
}
