/*
 * Takes one picture, blurs it and shows the result in a raw image. Initialize must come first,
 * since Blur does nothing without the material made there. Blur takes the picture either from the
 * screen, at the end of the frame, or from the camera, at once; both ways end in Show, which runs
 * the shader passes and copies the result into the shared texture. As other images use that
 * texture too, a new blur also replaces what they show.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>Shows a blurred picture of the screen or of a camera's view. The picture is taken once, not every frame.</summary>
public sealed class BlurImage : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(BlurImage));
    private static readonly int _parameterId = Shader.Id(Shader.Parameter);

    [Field]
    private BlurProfile? _blurProfile;

    /// <summary>Blurs the whole screen with its widgets, not only the camera's view.</summary>
    [Field]
    private bool _blurUi = true;

    private Camera? _camera;
    private RawImage? _rawImage;
    private Material? _material;
    private Texture? _texture;

    /// <param name="profile">Replaces the image's own profile if it is not null.</param>
    public void Initialize(Camera camera, BlurProfile? profile)
    {
        _camera = camera;
        if (profile != null)
            _blurProfile = profile;
        // Acquire counts users, so a repeated Initialize must not call it again: OnDestroyed gives
        // back only one use.
        if (_texture == null)
            _texture = SharedBlurTexture.Acquire();
        _material = CreateMaterial();
        _rawImage = SceneObject.GetOrAdd<RawImage>();
    }

    public void Blur()
    {
        if (_material == null)
            return;
        _rawImage!.Enabled = true;
        if (_blurUi)
            CoroutineRunner.Instance.StartRoutine(TakeScreen());
        else
            TakeCamera();
    }

    protected override void OnDestroyed()
    {
        if (_texture != null)
            SharedBlurTexture.Release();
        // Tells a TakeScreen that is still waiting on the runner to stop.
        _texture = null;
    }

    private Material? CreateMaterial()
    {
        var shader = _blurProfile == null ? null : _blurProfile.BlurShader;
        if (shader == null)
            _log.Error($"Missing shader in {this}");
        else if (!shader.IsSupported)
            _log.Error($"The shader {shader} on effect {this} is not supported on this platform!");
        else
            return new Material(shader);
        return null;
    }

    private void TakeCamera()
    {
        var picture = RenderTarget.Get(_texture!.Width, _texture.Height, depth: true);
        _camera!.Target = picture;
        _camera.Render();
        // Otherwise the camera would go on drawing into a target that Show releases.
        _camera.Target = null;
        Show(picture);
    }

    private IEnumerator TakeScreen()
    {
        yield return Wait.FrameEnd;
        // The image may have been destroyed since.
        if (_texture == null)
            yield break;
        var screen = Screen.Capture();
        var picture = RenderTarget.Get(_texture.Width, _texture.Height, depth: true);
        Graphics.Draw(screen, picture);
        Show(picture);
        EngineObject.Destroy(screen);
    }

    private void Show(RenderTarget picture)
    {
        var blurred = RenderTarget.Get(picture.Width, picture.Height, depth: false);
        Blur(picture, blurred);
        // The pixels must be copied before the temporary targets are released.
        blurred.ReadPixels(_texture!);
        picture.Release();
        blurred.Release();
        _rawImage!.Texture = _texture;
    }

    private void Blur(RenderTarget from, RenderTarget to)
    {
        var reduction = _blurProfile!.Downsample;
        // The spread shrinks with the picture: with a size of 3 and a downsample of 1 it is 3 / 2
        // = 1.5, and the two iterations use 1.5 and 2.5.
        var size = _blurProfile.BlurSize / (1 << reduction);
        var (width, height) = (Math.Max(1, from.Width >> reduction), Math.Max(1, from.Height >> reduction));
        // Pass 0 only scales down. Each iteration then runs a pair of passes, 1 and 2 for
        // StandardGauss or 3 and 4 for the other type.
        var firstPass = _blurProfile.BlurType == BlurType.StandardGauss ? 1 : 3;

        SetSpread(size);
        var picture = Pass(from, 0);
        for (var i = 0; i < _blurProfile.BlurIterations; i++)
        {
            SetSpread(size + i);
            picture = Replace(picture, firstPass);
            picture = Replace(picture, firstPass + 1);
        }
        Graphics.Draw(picture, to);
        picture.Release();

        void SetSpread(float spread) => _material!.SetVector(_parameterId, new(spread, -spread, 0, 0));

        RenderTarget Pass(RenderTarget source, int pass)
        {
            var next = RenderTarget.Get(width, height, depth: false);
            Graphics.Draw(source, next, _material, pass);
            return next;
        }

        RenderTarget Replace(RenderTarget old, int pass)
        {
            var next = Pass(old, pass);
            // The old target is the source of the pass, so it can be released only after drawing.
            old.Release();
            return next;
        }
    }
}
