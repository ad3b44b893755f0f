using Korvanth.Engine.Lighting;
using Korvanth.Workshop.Levels;

namespace Korvanth.Workshop.Buildings;

/// <summary>Shows the terrace behind the menu. Characters are children of "Stand".</summary>
[Needs(typeof(BakedSolid), typeof(ParticleEffect))]
public sealed class TerracePicture : Component
{
    [Field]
    private Sky _sky = null!;

    /// <summary>Completes when the terrace is visible.</summary>
    public Operation Arrival { get; private set; } = null!;

    protected override void OnCreated()
    {
        SceneObject.Scene.Surroundings = _sky.Light;
        var picture = GetComponent<BakedSolid>()!;
        picture.PlayArea = new(new(0, 2, 0), new(16, 5, 14));
        picture.Signs = new(SignSheet.Make);
        Arrival = picture.Show(() => (Terrace.Build(), new Light(_sky.Light)), keepAs: $"Terrace-{ContentKey.Of(Json.Write(_sky.Light))}");
        // The camera never moves, so the halos of the lamps don't have to turn towards it.
        var glow = Color.Parse("#FFAA5496");
        GetComponent<ParticleEffect>()!.SetParticles([.. Terrace.Lamps().Select(at => new Particle(at, Vector3.Zero, 0.6f, glow))]);
    }
}
