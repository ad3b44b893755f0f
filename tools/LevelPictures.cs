/*
 * Loads a level and saves pictures of it, from its own named views or from places given as
 * coordinates. Draw sorts its words by their characters, puts any named screens on top, and then
 * takes the places before the views. Figures are created for a picture and destroyed after it, so
 * they don't show up in the next one. Photograph builds on Draw by reading back the file it saved.
 * The LookFrom that takes a camera only moves it, and other tools use it to start from a view.
 */
using System.Globalization;
using Korvanth.Vashmere.Settings;
using Korvanth.Workshop.Levels;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Tools;

/// <summary>
/// Takes pictures of a level from the views in its text, or from any place. If a screen of the interface is named, it is drawn on top.
/// </summary>
internal static class LevelPictures
{
    public static bool Draw(Studio studio, string[] words)
    {
        if (words.Length == 0 || Assets.Load<Level>("Levels/" + words[0]) is not { } level)
        {
            Console.WriteLine("Which level? " + string.Join(", ", Assets.LoadAll<Level>("Levels").Select(l => l.Name)));
            return false;
        }
        SettingsManager.EnsureCreated();
        Scenes.Load("Levels/" + level.Name, additive: false);
        studio.Step();
        // The light is finished before any picture is taken, and only for solids that are active.
        if (words.Contains("fine"))
            foreach (var solid in Scenes.FindAll<BakedSolid>(inactive: false))
                solid.FinishLight();
        // A slash marks a screen and a comma a place; what is left, apart from fine, names a view.
        // In Saltgate match 3,4,90 the view is match and the place is 3,4,90.
        string[] screens = [.. words.Where(w => w.Contains('/'))];
        string[] places = [.. words.Where(w => w.Contains(','))];
        string[] views = [.. words[1..].Except([.. screens, .. places, "fine"])];
        foreach (var screen in screens)
            AssetPictures.Make(screen);
        if (screens.Length > 0)
            studio.AwaitPictures();
        foreach (var place in places)
            if (!LookFrom(studio, level, place))
                return false;
        // Without views and places, all views of the level are taken; with places alone, none. A
        // name that fits no view is passed over without a message.
        foreach (var view in level.All<View>().Where(v => views.Length == 0 ? places.Length == 0 : views.Contains(v.Name)))
        {
            LookFrom(studio.Camera, level, view.Name);
            // PeopleIn is lazy, so spreading it into an array is what creates the people before
            // the picture is saved. The camera must be set first, because OwnArms copies its
            // position and rotation.
            SceneObject[] people = [.. PeopleIn(level, view)];
            // The display of a match needs a player.
            if (screens.Contains("UI/Samples/InPlay"))
                people = [.. people, OwnArms(studio.Camera)];
            if (!studio.Save($"{level.Name}-{view.Name}"))
                return false;
            foreach (var person in people)
                EngineObject.DestroyNow(person);
        }
        return true;
    }

    /// <summary>Takes the picture of a level for menus and loading pages, and puts it into the content.</summary>
    public static bool Photograph(Studio studio, string[] words)
    {
        // Exactly a level and one view are needed, because they name the file that is read back.
        // With any other count, Draw still runs but the content stays as it was.
        if (!Draw(studio, [.. words, "fine"]) || words.Length != 2)
            return false;
        var picture = new Texture(1, 1);
        picture.Decode(File.ReadAllBytes(Studio.FileOf($"{words[0]}-{words[1]}")));
        Directory.CreateDirectory($"content/Levels/{words[0]}");
        File.WriteAllBytes($"content/Levels/{words[0]}/Photograph.jpg", picture.EncodeJpeg());
        return true;
    }

    private static IEnumerable<SceneObject> PeopleIn(Level level, View view)
    {
        (string Look, string Weapon)[] guards = [("Guard/Harbour", "M4"), ("Guard/Nightwatch", "MP5")];
        (string Look, string Weapon)[] raiders = [("Raider/Dust", "AKR"), ("Raider/Brickfield", "AKR12")];
        // Counts the figures of this view over both sides together. For guard, raider, guard the
        // picks are guards[0], raiders[1] and guards[0].
        var count = 0;
        // A figure with an empty In stands in all views; otherwise In is a list of view names
        // separated by spaces.
        foreach (var figure in level.All<Figure>().Where(f => f.In.Length == 0 || f.In.Split(' ').Contains(view.Name)))
        {
            var looks = figure.Side == Side.Guards ? guards : raiders;
            var (look, weapon) = looks[count++ % looks.Length];
            var at = level.Ground(figure);
            // The third row of the matrix is the direction ahead, so Atan2 of its x and z gives
            // the yaw: a figure facing along x has (1, 0) and gets 90 degrees.
            yield return Cast.Person(look, weapon, at.Translation, MathF.Atan2(at.M31, at.M33) * Maths.RadToDeg).SceneObject;
        }
    }

    /// <param name="place">"x,z,yaw,pitch", or "x,z:x,z" to look at a raider who stands at the second place.</param>
    private static bool LookFrom(Studio studio, Level level, string place)
    {
        // 3,4,90,10 puts the eye above x 3, z 4 with yaw 90 and pitch 10. Yaw and pitch may be
        // left out and are then 0. The form with a colon needs all four numbers.
        float[] at = [.. place.Split(',', ':').Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
        Vector3 Ground(float x, float z) => new(x, level.Plan.FloorAt(x, z), z);
        var eye = studio.Camera.Transform;
        eye.Position = Ground(at[0], at[1]) + new Vector3(0, 1.62f, 0);
        if (!place.Contains(':'))
        {
            eye.EulerAngles = new(at.ElementAtOrDefault(3), at.ElementAtOrDefault(2), 0);
            return studio.Save($"{level.Name}-{place}");
        }
        var target = Ground(at[2], at[3]);
        eye.LookAt(target + new Vector3(0, 1, 0));
        // At 180 degrees from the eye's yaw he would face the camera squarely; 150 leaves him
        // turned 30 degrees aside.
        var raider = Cast.Person("Raider/Dust", "AKR", target, eye.EulerAngles.Y + 150).SceneObject;
        // The result is kept so that the raider is destroyed even if saving fails, and does not
        // stand in the picture of the next place.
        var isSaved = studio.Save($"{level.Name}-{place}");
        EngineObject.DestroyNow(raider);
        return isSaved;
    }

    private static SceneObject OwnArms(Camera camera)
    {
        var arms = Cast.Arms("Guard", "AKR", camera.Transform.Position);
        arms.Transform.Rotation = camera.Transform.Rotation;
        return arms.SceneObject;
    }

    /// <summary>
    /// The view must exist, as First throws otherwise. Yaw comes from where the view stands in the
    /// level, but pitch and height above the ground from the view itself.
    /// </summary>
    public static void LookFrom(Camera camera, Level level, string name)
    {
        var view = level.All<View>().First(v => v.Name == name);
        var at = level.Ground(view);
        camera.Transform.Position = at.Translation + new Vector3(0, view.High, 0);
        camera.Transform.EulerAngles = new(view.Pitch, MathF.Atan2(at.M31, at.M33) * Maths.RadToDeg, 0);
    }
}
