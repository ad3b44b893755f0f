/*
 * Photographs a person at the far end of a sight line and measures colours in the pictures. Each
 * case first takes a picture of the empty place; Measure then adds one person, takes a normal
 * picture and one in a glaring colour that serves as a mask, and removes the person again. The
 * outline must stand out from the background, and the mean colours of the two teams must differ,
 * also after RedBlind. Photograph delivers linear RGB, and Distance converts it to Lab before
 * comparing.
 */
namespace Korvanth.Tests.Workshop;

/// <summary>
/// Checks that players are visible at the far ends of long sight lines, also in the shade. They are drawn 200 pixels high.
/// </summary>
public class SightTests
{
    private const int Size = 200;

    /// <summary>The smallest difference of two colours that is easy to see. Below 10 to 15, people overlook a player.</summary>
    private const float Clear = 15;

    [Theory]
    [InlineData("LanternHall", "32.78 0 44.13", "2.03 0 44.38")]
    [InlineData("LanternHall", "26.53 0 13.63", "25.53 0 41.13")]
    [InlineData("Saltgate", "5.13 1.2 13.63", "6.63 0 47.38")]
    [InlineData("Saltgate", "48.63 0 17.88", "21.63 0 18.88")]
    public void Players_are_visible_in_the_shade_and_their_team_is_recognisable(string level, string from, string to)
    {
        using var client = new Client();
        Recipes.Open();
        Scenes.Load("Levels/" + level, additive: false);
        client.Step();
        var (eye, at) = (Place(from) + new Vector3(0, 1.62f, 0), Place(to));
        var camera = new SceneObject("Eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        camera.Transform.Position = eye;
        camera.Transform.LookAt(at + new Vector3(0, 0.95f, 0));
        // The angle shrinks with distance so that the picture covers about 2.6 m at the target. In
        // the first case the distance is 30.8 m, which gives 0.084 radians or 4.8 degrees.
        camera.FieldOfView = 2.6f / Vector3.Distance(eye, at) * Maths.RadToDeg;
        // Must be taken before a person exists, because both the mask and the background colours
        // come from it.
        if (Photograph(client, camera) is not { } empty)
            return; // there is no screen
        var guard = Measure("Guard/Harbour");
        var raider = Measure("Raider/Dust");
        var (apart, apartForRedBlind) = (Distance(guard, raider), Distance(RedBlind(guard), RedBlind(raider)));
        // The smaller of the two differences counts, so the teams must be distinguishable with
        // normal sight and with red blindness.
        Assert.True(
            Math.Min(apart, apartForRedBlind) > Clear,
            $"The sides differ by {apart:0}, for the red-blind by {apartForRedBlind:0}."
        );

        // Returns the mean colour of the visible body, after checking its outline against the
        // background.
        Vector3 Measure(string look)
        {
            var person = EngineObject.Clone(Assets.Load<SceneObject>("Player/CharacterModel")!);
            person.Transform.Position = at;
            // Turns the person towards the eye and then 25 degrees aside.
            person.Transform.EulerAngles = new(0, MathF.Atan2(eye.X - at.X, eye.Z - at.Z) * Maths.RadToDeg + 25, 0);
            var animator = person.AddComponent<Animator>();
            animator.Skeleton = Assets.Load<Skeleton>("Motion/Character");
            animator.Graph = Assets.Load<AnimatorGraph>("Motion/Body");
            var body = person.GetComponentInChildren<SkinnedRenderer>()!;
            // For "Guard/Harbour" this loads "Characters/Guard/Harbour/LOD1_Harbour".
            body.Mesh = Assets.Load<SkinnedRenderer>($"Characters/{look}/LOD1_{look[(look.IndexOf('/') + 1)..]}")!.Mesh;
            body.Material = Assets.Load<Material>($"Characters/{look}_PBR");
            var seen = Photograph(client, camera)!;
            // Unlit magenta looks the same in the shade, so the body can be found even where its
            // real colours match the background.
            body.Material = new(Shader.Unlit) { Color = new(1, 0, 1, 1) };
            var mask = Photograph(client, camera)!;
            // Needed before the next call, or both persons would stand in the same place and
            // appear in its pictures.
            EngineObject.DestroyNow(person);
            bool IsBody(int x, int y) => Vector3.Distance(mask[y * Size + x], empty[y * Size + x]) > 0.2f;

            var (sum, pixels, outline, edges) = (Vector3.Zero, 0, 0f, 0);
            // The loop reads up to two pixels beyond the current one, so the margin of three keeps
            // the indices inside the picture.
            for (int y = 3; y < Size - 3; y++)
            for (int x = 3; x < Size - 3; x++)
            {
                if (!IsBody(x, y))
                    continue;
                (sum, pixels) = (sum + seen[y * Size + x], pixels + 1);
                // Each open side counts separately: a body pixel with background above and to the
                // left adds two values to the mean.
                foreach (var (dx, dy) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
                    if (!IsBody(x + dx, y + dy))
                    {
                        // The colour two pixels inside of the outline, compared to the background two pixels outside.
                        outline += Distance(seen[(y - 2 * dy) * Size + x - 2 * dx], empty[(y + 2 * dy) * Size + x + 2 * dx]);
                        edges++;
                    }
            }
            // If no body pixel is visible, 0 / 0 gives NaN, the comparison is false and the test
            // fails.
            Assert.True(outline / edges > Clear, $"{look} differs from what is behind by {outline / edges:0}.");
            return sum / pixels;
        }
    }

    private static Vector3 Place(string text)
    {
        // The invariant culture keeps "32.78" readable on machines that use a decimal comma.
        float[] numbers = [.. text.Split(' ').Select(n => float.Parse(n, System.Globalization.CultureInfo.InvariantCulture))];
        return new(numbers[0], numbers[1], numbers[2]);
    }

    /// <summary>Returns linear RGB values, or null without a graphics device.</summary>
    private static Vector3[]? Photograph(Client client, Camera camera)
    {
        // Lets changes to the scene take effect before the picture is taken. The file is
        // overwritten each time, so it is read back at once.
        client.Step(2);
        var file = Path.Combine(client.App.DataFolder, "picture.png");
        if (!client.SavePicture(file, camera, Size, Size))
            return null;
        var picture = new Texture(1, 1);
        Assert.True(picture.Decode(File.ReadAllBytes(file)));
        return Array.ConvertAll(picture.GetPixels(), p => p.Linear);
    }

    /// <summary>The difference of two colours as people see it, in CIE Lab.</summary>
    private static float Distance(Vector3 a, Vector3 b) => Vector3.Distance(Lab(a), Lab(b));

    /// <summary>
    /// Converts linear RGB to XYZ, divides by the white point and then applies the Lab formulas.
    /// White (1, 1, 1) gives x = y = z = 1 and so the Lab value (100, 0, 0).
    /// </summary>
    private static Vector3 Lab(Vector3 c)
    {
        float x = F((0.4124f * c.X + 0.3576f * c.Y + 0.1805f * c.Z) / 0.9505f),
            y = F(0.2126f * c.X + 0.7152f * c.Y + 0.0722f * c.Z),
            z = F((0.0193f * c.X + 0.1192f * c.Y + 0.9505f * c.Z) / 1.089f);
        return new(116 * y - 16, 500 * (x - y), 200 * (y - z));

        // The cube root becomes infinitely steep at zero, so very dark values use a straight line
        // that joins it at 0.008856.
        static float F(float t) => t > 0.008856f ? MathF.Cbrt(t) : 7.787f * t + 16 / 116f;
    }

    /// <summary>The colour as people with red blindness see it.</summary>
    private static Vector3 RedBlind(Vector3 c) =>
        Vector3.Max(
            Vector3.Zero,
            new(
                0.152286f * c.X + 1.052583f * c.Y - 0.204868f * c.Z,
                0.114503f * c.X + 0.786281f * c.Y + 0.099216f * c.Z,
                -0.003882f * c.X - 0.048116f * c.Y + 1.051998f * c.Z
            )
        );
}
