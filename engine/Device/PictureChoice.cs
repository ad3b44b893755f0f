/*
 * Turns a file chosen by the player into a texture of limited size. Choose gets a path from the
 * function in the app's options or, without one, from Ask, which opens a dialog by starting a
 * program of the system and reading the path that it prints. The file is then decoded, and Shrink
 * averages its pixels if it is too large. A cancelled dialog, a missing file and a picture that
 * cannot be decoded all give null.
 */
using System.Diagnostics;
using System.Text;

namespace Korvanth.Engine;

/// <summary>Lets the player choose a picture with the system's dialog, and scales it down.</summary>
internal static class PictureChoice
{
    /// <summary>Larger pictures are rejected before they are decompressed.</summary>
    private const int LargestSide = 12000;

    /// <summary>
    /// Inserted into quoted strings of PowerShell and AppleScript, so a quotation mark in it would
    /// break those commands.
    /// </summary>
    private const string Title = "Choose a picture";

    public static async Task<Texture?> Choose(int maxSide)
    {
        // Ask blocks until the dialog is closed, so it runs on another thread.
        var file = await Task.Run(App.Current.Options.ChooseFile ?? Ask);
        if (string.IsNullOrEmpty(file) || !File.Exists(file))
            return null;
        var picture = new Texture(1, 1);
        return picture.Decode(await File.ReadAllBytesAsync(file), LargestSide) ? Shrink(picture, maxSide) : null;
    }

    /// <summary>Every new pixel is the average of the pixels that it covers.</summary>
    private static Texture Shrink(Texture from, int maxSide)
    {
        // The longer side decides, which keeps the proportions: 4000 x 3000 with a maxSide of 1000
        // gives a scale of 4 and 1000 x 750.
        var scale = Math.Max(from.Width, from.Height) / (float)maxSide;
        if (scale <= 1)
            return from;
        // A very thin picture keeps at least one pixel: a height of 2 at scale 4 would otherwise
        // become 0.
        int width = Math.Max(1, (int)(from.Width / scale)),
            height = Math.Max(1, (int)(from.Height / scale));
        var pixels = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
        {
            // Neighbouring blocks share their borders, without gap or overlap: from 5 pixels to 2,
            // the blocks are 0 to 1 and 2 to 4. Each has at least one pixel, so the division below
            // is never by zero.
            int left = x * from.Width / width,
                right = Math.Max(left + 1, (x + 1) * from.Width / width),
                low = y * from.Height / height,
                high = Math.Max(low + 1, (y + 1) * from.Height / height);
            for (int channel = 0; channel < 4; channel++)
            {
                var sum = 0;
                for (int v = low; v < high; v++)
                for (int u = left; u < right; u++)
                    sum += from.Rgba[(v * from.Width + u) * 4 + channel];
                pixels[(y * width + x) * 4 + channel] = (byte)(sum / ((right - left) * (high - low)));
            }
        }
        return new Texture(width, height, pixels) { Name = from.Name };
    }

    private static string? Ask()
    {
        if (OperatingSystem.IsWindows())
            return Run(
                "powershell",
                "-NoProfile",
                "-STA",
                "-Command",
                "[Console]::OutputEncoding = [Text.Encoding]::UTF8; "
                    + "Add-Type -AssemblyName System.Windows.Forms; $d = New-Object Windows.Forms.OpenFileDialog; "
                    + $"$d.Title = '{Title}'; $d.Filter = 'Pictures|*.png;*.jpg;*.jpeg'; if ($d.ShowDialog() -eq 'OK') {{ $d.FileName }}"
            );
        if (OperatingSystem.IsMacOS())
            return Run("osascript", "-e", $"POSIX path of (choose file with prompt \"{Title}\" of type {{\"public.image\"}})");
        // Only null, for a missing zenity, leads to kdialog. Cancelling gives an empty text, so no
        // second dialog opens.
        return Run("zenity", "--file-selection", $"--title={Title}", "--file-filter=*.png *.jpg *.jpeg")
            ?? Run("kdialog", "--title", Title, "--getopenfilename", ".", "*.png *.jpg *.jpeg");
    }

    /// <summary>Returns the output of a program. Null if the program is not installed, empty if the player has cancelled.</summary>
    private static string? Run(string program, params string[] arguments)
    {
        try
        {
            using var dialog = Process.Start(
                new ProcessStartInfo(program, arguments)
                {
                    RedirectStandardOutput = true,
                    RedirectStandardError = true,
                    // A path can contain any letter.
                    StandardOutputEncoding = Encoding.UTF8,
                    // Windows would open a console beside the dialog.
                    CreateNoWindow = true,
                }
            )!;
            // Reads to the end before waiting, because a program whose output pipe is full would
            // never exit.
            var answer = dialog.StandardOutput.ReadToEnd();
            dialog.WaitForExit();
            return answer.Trim();
        }
        catch (System.ComponentModel.Win32Exception)
        {
            return null;
        }
    }
}
