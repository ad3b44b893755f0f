/*
 * Compares two picture files pixel by pixel and writes a third one that shows where they differ.
 * Compare reads both with Read, refuses different sizes, and reuses the pixels of the first
 * picture for the result. It prints the share of visible differences and the largest one, and
 * returns true however different the pictures are.
 */
using Korvanth.Vashmere.Common;

namespace Korvanth.Tools;

/// <summary>Compares two pictures as people see them, such as the same view before and after a change.</summary>
internal static class PictureComparison
{
    /// <summary>
    /// Hides System.IO.File inside this class, which is why the calls below use the full name.
    /// </summary>
    private const string File = "out/difference.png";

    /// <summary>People do not see smaller differences.</summary>
    private const float Visible = 2;

    /// <summary>How dark the picture is behind the marked differences.</summary>
    private const float Dimming = 0.7f;

    private static readonly Color _mark = new(1, 0, 0.5f);

    public static bool Compare(Studio studio, string[] words)
    {
        if (words is not [var before, var after])
        {
            Console.WriteLine("Name two pictures.");
            return false;
        }
        var (a, b) = (Read(before), Read(after));
        if ((a.Width, a.Height) != (b.Width, b.Height))
        {
            Console.WriteLine($"The pictures have different sizes: {a.Width} x {a.Height} and {b.Width} x {b.Height}.");
            return false;
        }
        Color[] pixels = a.GetPixels(),
            others = b.GetPixels();
        var (count, largest) = (0, 0f);
        for (var i = 0; i < pixels.Length; i++)
        {
            // Equal pixels, usually the bulk, do without the comparison of colours.
            var difference = pixels[i] == others[i] ? 0 : ColorComparer.Compare(pixels[i], others[i]);
            largest = Math.Max(largest, difference);
            if (difference > Visible)
                count++;
            // Can overwrite the pixel, because its comparison is done and no later one reads it.
            // Unmarked pixels keep 30 % of their brightness.
            pixels[i] = difference > Visible ? _mark : Color.Lerp(pixels[i], Color.Black, Dimming);
        }
        a.SetPixels(pixels);
        System.IO.File.WriteAllBytes(File, a.EncodePng());
        Console.WriteLine($"{100f * count / pixels.Length:0.00} % of the pixels look different, by up to {largest:0}. {File}");
        return true;
    }

    private static Texture Read(string file)
    {
        // The size does not matter, since Decode brings the picture's own.
        var picture = new Texture(1, 1);
        return picture.Decode(System.IO.File.ReadAllBytes(file), maxSide: 16384)
            ? picture
            : throw new ContentException($"{file} is neither a PNG nor a JPEG picture.");
    }
}
