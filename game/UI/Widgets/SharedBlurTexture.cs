namespace Korvanth.Vashmere.Common;

/// <summary>The texture that all blurred images share. Its width and height are a quarter of the screen's.</summary>
public static class SharedBlurTexture
{
    private static readonly PerApp<Texture?> _texture = new();
    private static readonly PerApp<int> _users = new();

    public static Texture Acquire()
    {
        if (_texture.Value == null)
        {
            _texture.Value = new Texture(Math.Max(1, Screen.Width / 4), Math.Max(1, Screen.Height / 4))
            {
                HasMipmaps = false,
                Repeats = false,
            };
            _users.Value = 0;
        }
        _users.Value++;
        return _texture.Value!;
    }

    public static void Release()
    {
        if (--_users.Value >= 1 || _texture.Value == null)
            return;
        EngineObject.Destroy(_texture.Value);
        _texture.Value = null;
    }
}
