using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels;

/// <summary>Shows a level with its baked light. Clients without a picture skip it.</summary>
[Needs(typeof(BakedSolid))]
public sealed class LevelPicture : Component
{
    public Level Level = null!;

    /// <summary>Completes when the level is visible.</summary>
    public Operation Arrival { get; private set; } = null!;

    /// <summary>Builds the picture before somebody enters the level.</summary>
    /// <param name="isUrgent">A player is about to enter it.</param>
    /// <returns>Returns false if another level was more urgent.</returns>
    public static Task<bool> BuildAhead(Level level, bool isUrgent) =>
        BakedSolid.BuildAhead(level.Make, PlayAreaOf(level), KeptNameOf(level), isUrgent);

    protected override void OnCreated()
    {
        var picture = GetComponent<BakedSolid>()!;
        picture.HasMatch = true;
        picture.PlayArea = PlayAreaOf(Level);
        picture.Signs = new(SignSheet.Make);
        Arrival = picture.Show(Level.Make, keepAs: KeptNameOf(Level));
    }

    private static Box PlayAreaOf(Level level)
    {
        var field = level.Plan.Field;
        return new(new(field.Centre.X, 5, field.Centre.Y), new(field.Width + 2, 14, field.Depth + 2));
    }

    private static string KeptNameOf(Level level) => $"{level.Name}-{level.PictureKey}";
}
