using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Korvanth.Engine;

/// <summary>Prevents the computer from dimming the screen or sleeping while the player only watches.</summary>
internal sealed class Wakefulness
{
    private const uint Continuous = 0x80000000,
        Display = 2;

    private Process? _keeper;

    public bool IsOn { get; private set; }

    public void Set(bool on)
    {
        if (IsOn == on)
            return;
        IsOn = on;
        if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(on ? Continuous | Display : Continuous);
        else if (on)
            _keeper = Start();
        else
        {
            _keeper?.Kill();
            _keeper?.Dispose();
            _keeper = null;
        }
    }

    // Both programs end with this one, even after a crash.
    private static Process? Start()
    {
        var us = Environment.ProcessId.ToString(System.Globalization.CultureInfo.InvariantCulture);
        try
        {
            return OperatingSystem.IsMacOS()
                ? Process.Start(new ProcessStartInfo("caffeinate", ["-d", "-w", us]))
                : Process.Start(
                    new ProcessStartInfo(
                        "systemd-inhibit",
                        ["--what=idle", "--who=Vashmere", "--why=Playing", "tail", "-f", "--pid=" + us, "/dev/null"]
                    )
                    {
                        RedirectStandardError = true,
                    }
                );
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return null; // a machine without them has no say in this
        }
    }

    [DllImport("kernel32.dll")]
    private static extern uint SetThreadExecutionState(uint state);
}
