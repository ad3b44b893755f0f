/*
 * Prints one Item element to the console for each hit box of a model. Write clones the model, lets
 * a PlayerHitboxConfigurator capture the bones that have a collider, and then reads the captured
 * list back. Shape and Text turn each entry into attributes.
 */
using System.Globalization;
using Korvanth.Vashmere.Player;

namespace Korvanth.Tools;

/// <summary>Writes the hit boxes of a model whose bones have colliders, as text for the content.</summary>
internal static class HitboxSheet
{
    private const string Ragdoll = "Ragdoll/Ragdoll";

    public static bool Write(Studio studio, string[] words)
    {
        var model = EngineObject.Clone(Assets.Load<SceneObject>(words is [var path, ..] ? path : Ragdoll)!);
        var configurator = model.AddComponent<PlayerHitboxConfigurator>();
        // Both fields are set by hand before the first CaptureBone, as the configurator has only
        // just been added to the clone.
        var biped = model.GetComponentInChildren<BipedMap>(inactive: true)!;
        (configurator.bipedMap, configurator.hitboxConfigs) = (biped, new());
        foreach (var bone in Enum.GetValues<BipedBone>())
            if (biped.GetBone(bone) is { } place && place.GetComponent<Collider>() != null)
                configurator.CaptureBone(bone);
        foreach (var hitbox in configurator.hitboxConfigs.hitboxes)
            Console.WriteLine($"""<Item bone="{hitbox.bone}" hitboxType="{hitbox.hitboxType}" {Shape(hitbox)}/>""");
        return true;
    }

    /// <summary>
    /// A box has a size; any other type is written with direction, radius and height. TrimEnd
    /// applies only to the last part, so the space after center stays and separates the attributes.
    /// </summary>
    private static string Shape(HitboxConfig hitbox)
    {
        var center = $"""center="{Text(hitbox.center)}" """;
        return hitbox.hitboxType == HitboxType.Box
            ? center + $"""size="{Text(hitbox.size)}" """.TrimEnd()
            : center + $"""direction="{hitbox.direction}" radius="{Text(hitbox.radius)}" height="{Text(hitbox.height)}" """.TrimEnd();
    }

    private static string Text(Vector3 v) => $"{Text(v.X)} {Text(v.Y)} {Text(v.Z)}";

    /// <summary>
    /// Rounds to three decimals and drops the leading zero: 0.25 gives .25, -0.5 gives -.5, and
    /// 0.0002 rounds to 0 and takes the third form, 0.
    /// </summary>
    private static string Text(float number) => number.ToString(".###;-.###;0", CultureInfo.InvariantCulture);
}
