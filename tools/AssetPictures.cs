namespace Korvanth.Tools;

/// <summary>Shows things of the content alone, each before a plain wall and large enough to judge it.</summary>
internal static class AssetPictures
{
    public static bool List(Studio studio, string[] words)
    {
        foreach (var asset in Assets.LoadAll<EngineObject>(words.FirstOrDefault() ?? ""))
            Console.WriteLine(asset);
        return true;
    }

    public static bool Draw(Studio studio, string[] words)
    {
        studio.Camera.Clear = ClearMode.Color;
        studio.Camera.Background = Color.Parse("#33424E");
        studio.Camera.FieldOfView = 30;
        foreach (var path in words)
        {
            if (Make(path) is not { } shown)
            {
                Console.WriteLine($"There is nothing to be seen at {path}.");
                return false;
            }
            studio.Step();
            Face(studio.Camera, shown);
            if (!studio.Save(path))
                return false;
            EngineObject.DestroyNow(shown);
        }
        return true;
    }

    private static SceneObject? Make(string path)
    {
        if (Assets.Load<SceneObject>(path) is { } template)
            return template.GetComponent<CanvasRect>() == null || template.GetComponent<Canvas>() != null
                ? EngineObject.Clone(template)
                : OnCanvas(EngineObject.Clone(template));
        if (Assets.Load<Mesh>(path) is { } mesh)
        {
            var renderer = new SceneObject(path).AddComponent<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (mesh, new(Shader.Pbr));
            return renderer.SceneObject;
        }
        if (Assets.Load<Texture>(path) is not { } texture)
            return null;
        var image = new SceneObject(path).AddComponent<RawImage>();
        image.Texture = texture;
        image.CanvasRect.SizeDelta = new Vector2(texture.Width, texture.Height) * MathF.Min(1000f / texture.Height, 1800f / texture.Width);
        return OnCanvas(image.SceneObject);
    }

    private static SceneObject OnCanvas(SceneObject part)
    {
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        part.Transform.SetParent(canvas.Transform, false);
        return canvas;
    }

    /// <summary>From the front left and a little above, with everything in the picture.</summary>
    private static void Face(Camera camera, SceneObject shown)
    {
        var renderers = shown.GetComponentsInChildren<Renderer>();
        if (renderers.Length == 0)
            return;
        var bounds = renderers.Select(r => r.Bounds).Aggregate((a, b) => a.Including(b));
        var distance = bounds.Extents.Length() / MathF.Sin(camera.FieldOfView * Maths.DegToRad / 2) * 0.85f;
        var towards = Vector3.Normalize(new(-0.75f, 0.3f, 0.6f));
        camera.Near = distance * 0.02f;
        camera.Transform.Position = bounds.Center + towards * distance;
        camera.Transform.LookAt(bounds.Center);
    }
}
