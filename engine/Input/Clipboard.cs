using Raylib_cs;

namespace Korvanth.Engine;

/// <summary>What was copied last, here or in another program. Without a window a client has one of its own.</summary>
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
