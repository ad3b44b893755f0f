using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Raylib_cs;

namespace Korvanth.Engine;

/// <summary>
/// Detects clicks that begin and end within one frame. The window library only checks the buttons once per frame, but the operating system
/// counts them.
/// </summary>
internal sealed class QuickClicks
{
    private const int Buttons = 3;

    private readonly Func<int, int>? _countPresses = OperatingSystem.IsWindows() ? CountOnWindows : X11Buttons.TryOpen();
    private readonly int[] _unseen = new int[Buttons];
    private readonly int[] _unseenBefore = new int[Buttons];

    /// <summary>Called once per frame for each button.</summary>
    /// <param name="wasSeen">The window library has reported a press in this frame.</param>
    /// <returns>The number of clicks that it has missed.</returns>
    public int CountMissed(int button, bool wasSeen)
    {
        if (_countPresses == null)
            return 0;
        int pressed = _countPresses(button);
        _unseen[button] = Math.Max(0, _unseen[button] + pressed - (wasSeen ? 1 : 0));
        // The window library may report a late press in the next frame.
        int missed = wasSeen ? 0 : Math.Min(_unseenBefore[button], _unseen[button]);
        _unseen[button] -= missed;
        _unseenBefore[button] = _unseen[button];
        return Raylib.IsCursorOnScreen() ? missed : 0;
    }

    [SupportedOSPlatform("windows")]
    private static int CountOnWindows(int button) =>
        GetAsyncKeyState(
            button switch
            {
                0 => 1,
                1 => 2,
                _ => 4,
            }
        ) & 1;

    [DllImport("user32.dll")]
    private static extern short GetAsyncKeyState(int key);

    /// <summary>Reads mouse buttons from the X server over its own connection.</summary>
    private sealed unsafe class X11Buttons
    {
        private const int GenericEvent = 35;
        private const int RawButtonPress = 15;

        private readonly nint _display;
        private readonly int[] _presses = new int[Buttons];

        private X11Buttons(nint display) => _display = display;

        public static Func<int, int>? TryOpen()
        {
            if (!OperatingSystem.IsLinux())
                return null;
            try
            {
                var display = XOpenDisplay(0);
                // Before version 2.1, other connections don't hear of clicks while a window holds the pointer, as in a match.
                int major = 2,
                    minor = 1;
                if (display == 0 || XIQueryVersion(display, ref major, ref minor) != 0)
                    return null;
                var events = stackalloc byte[4];
                events[RawButtonPress / 8] = 1 << (RawButtonPress % 8);
                var mask = new EventMask
                {
                    Device = 1,
                    Length = 4,
                    Events = events,
                };
                XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
                XFlush(display);
                return new X11Buttons(display).Take;
            }
            catch (DllNotFoundException)
            {
                return null;
            }
        }

        private int Take(int button)
        {
            Read();
            int presses = _presses[button];
            _presses[button] = 0;
            return presses;
        }

        private void Read()
        {
            var e = new EventCookie();
            while (XPending(_display) > 0)
            {
                XNextEvent(_display, &e);
                if (e.Type != GenericEvent || XGetEventData(_display, &e) == 0)
                    continue;
                // X11 uses the order left, middle, right; the game uses left, right, middle.
                int button = e.Data->Button switch
                {
                    1 => 0,
                    3 => 1,
                    2 => 2,
                    _ => -1,
                };
                if (e.Event == RawButtonPress && button >= 0)
                    _presses[button]++;
                XFreeEventData(_display, &e);
            }
        }

        [StructLayout(LayoutKind.Sequential)]
        private struct EventMask
        {
            public int Device;
            public int Length;
            public byte* Events;
        }

        [StructLayout(LayoutKind.Explicit, Size = 192)]
        private struct EventCookie
        {
            [FieldOffset(0)]
            public int Type;

            [FieldOffset(36)]
            public int Event;

            [FieldOffset(48)]
            public RawEvent* Data;
        }

        [StructLayout(LayoutKind.Explicit)]
        private struct RawEvent
        {
            [FieldOffset(56)]
            public int Button;
        }

        [DllImport("libX11.so.6")]
        private static extern nint XOpenDisplay(nint name);

        [DllImport("libX11.so.6")]
        private static extern nint XDefaultRootWindow(nint display);

        [DllImport("libX11.so.6")]
        private static extern int XFlush(nint display);

        [DllImport("libX11.so.6")]
        private static extern int XPending(nint display);

        [DllImport("libX11.so.6")]
        private static extern int XNextEvent(nint display, EventCookie* e);

        [DllImport("libX11.so.6")]
        private static extern int XGetEventData(nint display, EventCookie* e);

        [DllImport("libX11.so.6")]
        private static extern void XFreeEventData(nint display, EventCookie* e);

        [DllImport("libXi.so.6")]
        private static extern int XIQueryVersion(nint display, ref int major, ref int minor);

        [DllImport("libXi.so.6")]
        private static extern int XISelectEvents(nint display, nint window, EventMask* masks, int count);
    }
}
