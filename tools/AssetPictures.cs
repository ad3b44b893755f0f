/*
 * Implements two commands that get the words of the command line: List prints asset paths, and
 * Draw saves a picture of each named asset. Draw lets Make turn a path into an object in the
 * scene, points the camera at it with Face, saves the picture and destroys the object before the
 * next one. Pages of the menu are handed to MenuPages after all other assets. A result of false
 * means that drawing stopped at the first failure.
 */
namespace Korvanth.Tools;

/// <summary>Takes pictures of single assets in front of a plain wall, as large as possible.</summary>
internal static class AssetPictures
{
    public static bool List(Studio studio, string[] words)
    {
        // Without a word the prefix is empty, which matches all paths.
        foreach (var path in Assets.Store.Paths.Where(p => p.StartsWith(words.FirstOrDefault() ?? "")))
            Console.WriteLine(path);
        return true;
    }

    public static bool Draw(Studio studio, string[] words)
    {
        studio.Camera.Background = Color.Parse("#33424E");
        studio.Camera.FieldOfView = 30;
        string[] pages = [.. words.Where(MenuPages.IsPage)];
        // Except also removes duplicates, so a path that is named twice is drawn once.
        foreach (var path in words.Except(pages))
        {
            if (Make(path) is not { } shown)
            {
                Console.WriteLine($"There is nothing to be seen at {path}.");
                return false;
            }
            // The background is visible through translucent panels.
            studio.Camera.Clear = shown.GetComponent<Canvas>() == null ? ClearMode.Color : ClearMode.Sky;
            studio.AwaitPictures();
            Face(studio.Camera, shown);
            if (!studio.Save(path))
                return false;
            // Otherwise this object would still stand in the next picture.
            EngineObject.DestroyNow(shown);
        }
        // The menu needs a backend, and covers everything once that is gone.
        return pages.Length == 0 || MenuPages.Draw(studio, pages);
    }

    /// <summary>
    /// Tries the kinds of asset in turn: scene, object, mesh, sprite, texture. Returns null if none
    /// fits or if a scene has no canvas at its root.
    /// </summary>
    public static SceneObject? Make(string path)
    {
        if (Assets.Store.Entries.Any(e => e.Path == path && e.Root == "Scene"))
            return LoadScreen(path);
        // For the recipe of a weapon, show the weapon's model.
        var model = $"{path}/{path[(path.LastIndexOf('/') + 1)..]}_Model";
        if ((Assets.Load<SceneObject>(path).IfAlive() ?? Assets.Load<SceneObject>(model)) is { } template)
        {
            // Objects outside the interface and those with their own canvas can stand alone. Other
            // interface parts need a canvas around them to be drawn.
            if (template.GetComponent<CanvasRect>() == null || template.GetComponent<Canvas>() != null)
                return EngineObject.Clone(template);
            // Lists measure their canvas as soon as they exist.
            var canvas = new SceneObject("Canvas", typeof(Canvas));
            EngineObject.Clone(template, canvas.Transform);
            return canvas;
        }
        if (Assets.Load<Mesh>(path) is { } mesh)
        {
            // A bare mesh has no material, so it gets a plain one.
            var renderer = new SceneObject(path).AddComponent<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (mesh, new(Shader.Pbr));
            return renderer.SceneObject;
        }
        var part = new SceneObject(path);
        Vector2 size;
        if (Assets.Load<Sprite>(path) is { } sprite)
        {
            part.AddComponent<Image>().Sprite = sprite;
            size = sprite.Size;
        }
        else if (Assets.Load<Texture>(path) is { } texture)
        {
            part.AddComponent<RawImage>().Texture = texture;
            size = new(texture.Width, texture.Height);
        }
        else
            return null;
        var rect = part.GetComponent<CanvasRect>()!;
        rect.AnchorMin = rect.AnchorMax = new(0.5f);
        // Scales to fit 1800 by 1000 without distortion. A sprite of 100 by 50 could grow 18 times
        // in width and 20 times in height; the smaller factor gives 1800 by 900.
        rect.SizeDelta = size * MathF.Min(1000 / size.Y, 1800 / size.X);
        return OnCanvas(part);
    }

    private static SceneObject? LoadScreen(string path)
    {
        Scenes.Load(path, additive: true);
        // Runs one frame so that the objects of the scene can set themselves up before they are
        // shown.
        App.Current.Step(1 / 60.0);
        return Scenes.Get(path)!.Roots.FirstOrDefault(root => root.GetComponent<Canvas>() != null);
    }

    private static SceneObject OnCanvas(SceneObject part)
    {
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        part.Transform.SetParent(canvas.Transform, false);
        return canvas;
    }

    /// <summary>Looks at the object from the front left and slightly above, so that all of it is visible.</summary>
    private static void Face(Camera camera, SceneObject shown)
    {
        var renderers = shown.GetComponentsInChildren<Renderer>();
        // Interface parts without a Renderer have no bounds to aim at, so the camera stays where
        // it is.
        if (renderers.Length == 0)
            return;
        var bounds = renderers.Select(r => r.Bounds).Aggregate((a, b) => a.Including(b));
        camera.Transform.Rotation = Maths.LookRotation(-Vector3.Normalize(new(-0.75f, 0.3f, 0.6f)));
        var high = MathF.Tan(camera.FieldOfView * Maths.DegToRad / 2);
        var distance = 0f;
        for (int i = 0; i < 8; i++)
        {
            // The three bits of i choose the signs of a corner: i = 5 gives (1, -1, 1). Together
            // the eight values cover all corners of the box.
            var corner = bounds.Extents * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
            var seen = Vector3.Abs(camera.Transform.InverseTransformDirection(corner));
            // The distance at which this corner just fits, plus its depth, because it may be that
            // much nearer to the camera than the centre. At 30 degrees, a corner 1 high and 0.5
            // deep needs 1 / 0.268 + 0.5 = 4.2. The largest value suits all corners.
            distance = MathF.Max(distance, MathF.Max(seen.X / camera.Aspect, seen.Y) / high + seen.Z);
        }
        // Grows with the distance, so that small assets seen from close by aren't cut off by the
        // near plane.
        camera.Near = distance * 0.02f;
        // Moves back from the centre against the viewing direction, with 5% added as a margin.
        camera.Transform.Position = bounds.Center - camera.Transform.Forward * (distance * 1.05f);
    }
}
