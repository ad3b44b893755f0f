using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels;

/// <summary>Shows a level with its baked light. Clients without a picture skip it.</summary>
[Needs(typeof(BakedSolid))]
public sealed class LevelPicture : Component
{
    public Level Level = null!;

    /// <summary>Completes when the level is visible.</summary>
    public Operation Arrival { get; private set; } = null!;

    protected override void OnCreated()
    {
        var picture = GetComponent<BakedSolid>()!;
        var field = Level.Plan.Field;
        picture.PlayArea = new(new(field.Centre.X, 5, field.Centre.Y), new(field.Width + 2, 14, field.Depth + 2));
        picture.Signs = new(SignSheet.Make);
        Arrival = picture.Show(Level.Make, keepAs: $"{Level.Name}-{Level.PictureKey}");
    }
}
