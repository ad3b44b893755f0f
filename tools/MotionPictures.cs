/*
 * Takes two kinds of pictures: a line-up of the content's outfits, and chosen moments of a
 * first-person animation. Everybody and Look both lay the Floor, place the studio's camera and
 * step the world before saving, since the saved picture shows the state after the last step. Their
 * result is false when a picture could not be saved.
 */
using System.Globalization;
using Korvanth.Engine.Geometry;

namespace Korvanth.Tools;

/// <summary>Shows the characters of all outfits, and animations in first person.</summary>
internal static class MotionPictures
{
    /// <summary>Shows the characters of all outfits, each with a different weapon.</summary>
    public static bool Everybody(Studio studio, string[] words)
    {
        string[] weapons = ["M4", "AWM", "MP5", "AKR", "Deagle", "Knife"];
        var looks = Assets.LoadAll<Workshop.People.Outfit>("Characters");
        Floor();
        // The weapon index wraps around, so with six weapons the seventh outfit holds the M4
        // again.
        for (int i = 0; i < looks.Length; i++)
            Cast.Person($"{looks[i].Character}/{looks[i].Name}", weapons[i % weapons.Length], new(i * 0.95f, 0, 0), 160 + i * 14);
        // Half of the last person's x centres the row: with five outfits the last stands at 3.8
        // and the camera at 1.9.
        studio.Camera.Transform.Position = new((looks.Length - 1) * 0.475f, 1.35f, -6);
        studio.Camera.FieldOfView = 36;
        studio.Step(30);
        return studio.Save("cast");
    }

    /// <summary>Shows moments of an animation in first person.</summary>
    public static bool Look(Studio studio, string[] words)
    {
        // Needs a weapon, a state and at least one time. With two words the loop would have
        // nothing to do and would still report success.
        if (words.Length < 3)
            return false;
        Floor();
        var eye = new Vector3(0, 1.6f, 0);
        studio.Camera.Transform.Position = eye;
        studio.Camera.Near = 0.01f;
        var arms = Cast.Arms("Guard", words[0], eye);
        foreach (var time in words[2..])
        {
            arms.Enabled = true;
            // The state comes first in the clip's name, although the weapon is the first word.
            arms.Play($"{words[1]}_{words[0]}", 1, float.Parse(time, CultureInfo.InvariantCulture));
            studio.Step(1);
            arms.Enabled = false;
            if (!studio.Save($"look-{words[0]}-{words[1]}-{time}"))
                return false;
        }
        return true;
    }

    private static void Floor()
    {
        var floor = new Solid();
        floor.Paint(Mat.Paving, "#B9A88C");
        floor.Box(0, -0.5f, 0, 60, 1, 60);
        var renderer = new SceneObject("Floor").AddComponent<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (new Mesh(floor), new Material(Shader.Diffuse));
    }
}
