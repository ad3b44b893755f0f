namespace Quillon.ColorPicker;

/// <summary>
/// Lets the player pick the colour of any pixel of the screen. The palette shows an enlarged view of the pixels around the pointer.
/// </summary>
public sealed class Dropper : Component
{
    public const int BlockWidth = 16;
    public const int BlockHeight = 16;

    [Field]
    private ColorPalette _palette = null!;

    /// <summary>Transparent and as large as the screen. It catches the click that picks the colour.</summary>
    [Field]
    private Button _blockerTemplate = null!;

    private readonly Color[] _pixelBlock = new Color[BlockWidth * BlockHeight];
    private Button? _blocker;
    private Color _color;
    private Action _onDropCanceled = null!;
    private Action<Color> _onColorPicked = null!;

    protected override void OnFrame()
    {
        if (_blocker == null || !Input.KeyDown(Key.Escape))
            return;
        Input.Use(Key.Escape);
        Stop();
        _onDropCanceled();
    }

    protected override void OnDestroyed() => Stop();

    public void PickColors(Action<Color> onColorPicked, Action onDropCanceled)
    {
        Stop();
        (_onColorPicked, _onDropCanceled) = (onColorPicked, onDropCanceled);
        _palette.ShowDropperMarker(true);
        _blocker = Clone(_blockerTemplate, _blockerTemplate.Transform.Parent);
        _blocker.SceneObject.SetActive(true);
        _blocker.Clicked += OnBlockerClicked;
        _blocker.StartRoutine(Sample());
    }

    private void OnBlockerClicked()
    {
        Stop();
        _onColorPicked(_color);
    }

    private void Stop()
    {
        if (_blocker == null)
            return;
        _palette.ShowDropperMarker(false);
        Destroy(_blocker.SceneObject);
        _blocker = null;
    }

    private IEnumerator Sample()
    {
        while (true)
        {
            yield return null;
            var screen = Screen.Capture();
            TakeBlock(screen, Input.Pointer);
            Destroy(screen);
            _color = _pixelBlock[BlockHeight / 2 * BlockWidth + BlockWidth / 2];
            _palette.ShowEnlargedPixels(_pixelBlock);
        }
    }

    /// <summary>Copies the pixels around the pointer. Pixels outside of the screen are black.</summary>
    private void TakeBlock(Texture screen, Vector2 pointer)
    {
        int left = Math.Clamp((int)pointer.X, 0, screen.Width - 1) - BlockWidth / 2,
            low = Math.Clamp((int)pointer.Y, 0, screen.Height - 1) - BlockHeight / 2;
        for (int i = 0; i < _pixelBlock.Length; i++)
        {
            int x = left + i % BlockWidth,
                y = low + i / BlockWidth;
            _pixelBlock[i] = x >= 0 && y >= 0 && x < screen.Width && y < screen.Height ? screen.GetPixel(x, y) : new(0, 0, 0);
        }
    }
}
