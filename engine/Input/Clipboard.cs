using Raylib_cs;

namespace Korvanth.Engine;

/// <summary>The system's clipboard. Without a window every client has its own.</summary>
internal static class Clipboard
{
    private static readonly PerApp<string> _own = new(() => "");

    public static string Text
    {
        get => Raylib.IsWindowReady() ? Raylib.GetClipboardText_() : _own.Value;
        set
        {
            if (Raylib.IsWindowReady())
                Raylib.SetClipboardText(value);
            else
                _own.Value = value;
        }
    }
}
