/*
 * Converts between PNG files and RGBA pixels. Read walks through the chunks, collects the header,
 * palette, transparency and compressed data, and only then decompresses. Unpack takes that stream
 * row by row: Unfilter restores the bytes and Pixel expands each sample to RGBA. The passes of an
 * interlaced picture follow each other in one stream, so their order matters. Write always uses 8
 * bits per channel, one filter and a single data chunk. Both directions share Paeth, which has to
 * predict the same when reading and writing.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Korvanth.Engine.Drawing;

/// <summary>Reads and writes PNG files. Pixels are in RGBA format, the top row first.</summary>
internal static class Png
{
    private static ReadOnlySpan<byte> Signature => [137, 80, 78, 71, 13, 10, 26, 10];

    // The first column and row, and the steps, of the seven passes of an interlaced picture.
    private static readonly (int X, int Y, int StepX, int StepY)[] _passes =
    [
        (0, 0, 8, 8),
        (4, 0, 8, 8),
        (0, 4, 4, 8),
        (2, 0, 4, 4),
        (0, 2, 2, 4),
        (1, 0, 2, 2),
        (0, 1, 1, 2),
    ];

    public static bool Is(ReadOnlySpan<byte> file) => file.StartsWith(Signature);

    /// <summary>Returns null if the file is damaged or larger than allowed. The size is checked before decompression.</summary>
    public static Picture? Read(byte[] file, int maxSide)
    {
        // Its width stays 0 until a valid header is read, which is how a file without one is
        // recognised below.
        var head = default(Head);
        byte[] palette = [],
            clear = [];
        // The compressed data is one stream that can be split between chunks at any byte, so it is
        // joined before decompression.
        using var packed = new MemoryStream();
        for (int at = Signature.Length; at + 12 <= file.Length; )
        {
            var length = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(at));
            // Subtracts from the file length, as adding to a chunk length near the largest int
            // would overflow.
            if (length < 0 || length > file.Length - at - 12)
                return null;
            var name = file.AsSpan(at + 4, 4);
            var data = file.AsSpan(at + 8, length);
            at += length + 12;
            if (name.SequenceEqual("IHDR"u8))
            {
                if (!Head.TryRead(data, out head) || head.Width > maxSide || head.Height > maxSide)
                    return null;
            }
            else if (name.SequenceEqual("PLTE"u8))
                palette = data.ToArray();
            else if (name.SequenceEqual("tRNS"u8))
                clear = data.ToArray();
            else if (name.SequenceEqual("IDAT"u8))
                packed.Write(data);
            else if (name.SequenceEqual("IEND"u8))
                break;
        }
        if (head.Width == 0)
            return null;
        packed.Position = 0;
        using var rows = new ZLibStream(packed, CompressionMode.Decompress);
        var picture = new Picture(head.Width, head.Height, new byte[head.Width * head.Height * 4]);
        try
        {
            if (!head.Interlaced)
                Unpack(rows, head, palette, clear, picture, (0, 0, 1, 1));
            else
                foreach (var pass in _passes)
                    Unpack(rows, head, palette, clear, picture, pass);
        }
        catch (Exception failure) when (failure is InvalidDataException or EndOfStreamException or ArgumentOutOfRangeException)
        {
            // Damaged compressed data, an unknown filter, too few rows, or an index past the end
            // of the palette.
            return null;
        }
        return picture;
    }

    private static void Unpack(
        Stream from,
        Head head,
        byte[] palette,
        byte[] clear,
        Picture into,
        (int X, int Y, int StepX, int StepY) pass
    )
    {
        // Pixels per row in this pass, rounded up. For a picture 5 pixels wide, the second pass
        // has (5 - 4 + 7) / 8 = 1; for 4 it has none. An empty pass has no bytes in the stream,
        // not even for filters, so nothing may be read.
        var width = (into.Width - pass.X + pass.StepX - 1) / pass.StepX;
        if (width <= 0)
            return;
        var bytes = (width * head.BitsPerPixel + 7) / 8;
        // Filters refer to the byte one pixel to the left, or to the previous byte if pixels are
        // smaller than a byte.
        var distance = Math.Max(1, head.BitsPerPixel / 8);
        byte[] row = new byte[bytes],
            above = new byte[bytes];
        for (int y = pass.Y; y < into.Height; y += pass.StepY)
        {
            var filter = from.ReadByte();
            from.ReadExactly(row);
            Unfilter(filter, row, above, distance);
            for (int x = 0; x < width; x++)
                Pixel(head, row, x, palette, clear, into.Rgba.AsSpan((y * into.Width + pass.X + x * pass.StepX) * 4, 4));
            (row, above) = (above, row);
        }
    }

    /// <summary>
    /// Restores a row in place from left to right, so the bytes to the left are already final when
    /// they are used. Sums wrap around at 256: a stored 100 with a prediction of 200 gives 44.
    /// </summary>
    private static void Unfilter(int filter, byte[] row, byte[] above, int distance)
    {
        if (filter is < 0 or > 4)
            throw new InvalidDataException("unknown filter");
        for (int i = 0; i < row.Length; i++)
        {
            int left = i >= distance ? row[i - distance] : 0,
                corner = i >= distance ? above[i - distance] : 0;
            row[i] += filter switch
            {
                1 => (byte)left,
                2 => above[i],
                3 => (byte)((left + above[i]) / 2),
                4 => (byte)Paeth(left, above[i], corner),
                _ => 0,
            };
        }
    }

    private static void Pixel(Head head, byte[] row, int x, byte[] palette, byte[] clear, Span<byte> rgba)
    {
        var channels = head.Channels;
        rgba[3] = 255;
        if (head.Depth < 8)
        {
            var bit = x * head.Depth;
            // The leftmost pixel is in the highest bits. For x = 5 with 2 bits, bit is 10, so the
            // second byte is shifted by 8 - 2 - 2 = 4 and masked with 3.
            var value = row[bit / 8] >> 8 - head.Depth - bit % 8 & (1 << head.Depth) - 1;
            if (head.Kind == ColorKind.Palette)
                Entry(value, palette, clear, rgba);
            else
            {
                // Stretches the range to 255: with 2 bits, 2 becomes 2 * 255 / 3 = 170. The
                // transparent value is stored unscaled, so it is compared with value.
                rgba[..3].Fill((byte)(value * 255 / ((1 << head.Depth) - 1)));
                if (clear.Length >= 2 && BinaryPrimitives.ReadUInt16BigEndian(clear) == value)
                    rgba[3] = 0;
            }
            return;
        }
        var step = head.Depth / 8; // of 16 bits the upper ones are enough
        var at = x * channels * step;
        if (head.Kind == ColorKind.Palette)
        {
            Entry(row[at], palette, clear, rgba);
            return;
        }
        var isGray = channels < 3;
        for (int c = 0; c < 3; c++)
            rgba[c] = row[isGray ? at : at + c * step];
        if (channels is 2 or 4)
            rgba[3] = row[at + (channels - 1) * step];
        else if (clear.Length >= channels * 2)
        {
            // The transparent colour has two bytes per channel, the upper one first. With 8 bits
            // only the lower one is compared, at c * 2 + 1. With 16 bits both must match, although
            // only the upper one reaches the picture.
            var same = true;
            for (int c = 0; c < channels; c++)
            for (int b = 0; b < step; b++)
                same &= row[at + c * step + b] == clear[c * 2 + 2 - step + b];
            if (same)
                rgba[3] = 0;
        }
    }

    private static void Entry(int value, byte[] palette, byte[] clear, Span<byte> rgba)
    {
        // Throws for an index past the palette, which Read turns into null. Entries without an
        // alpha value keep the 255 set by Pixel.
        palette.AsSpan(value * 3, 3).CopyTo(rgba);
        if (value < clear.Length)
            rgba[3] = clear[value];
    }

    public static byte[] Write(Picture picture, bool withAlpha = true)
    {
        var channels = withAlpha ? 4 : 3;
        using var packed = new MemoryStream();
        // Must be closed before packed is read, as closing writes the last compressed bytes. The
        // last argument keeps packed open.
        using (var rows = new ZLibStream(packed, CompressionLevel.Fastest, true))
        {
            byte[] row = new byte[picture.Width * channels],
                above = new byte[row.Length],
                filtered = new byte[row.Length + 1];
            filtered[0] = 4;
            for (int y = 0; y < picture.Height; y++)
            {
                for (int x = 0; x < picture.Width; x++)
                    picture.Rgba.AsSpan((y * picture.Width + x) * 4, channels).CopyTo(row.AsSpan(x * channels));
                for (int i = 0; i < row.Length; i++)
                {
                    int left = i >= channels ? row[i - channels] : 0,
                        corner = i >= channels ? above[i - channels] : 0;
                    // Predicts from unfiltered bytes, as the reader will have them, hence the
                    // separate buffer. The cast wraps: 10 - 250 gives 16, and 16 + 250 gives 10
                    // again.
                    filtered[i + 1] = (byte)(row[i] - Paeth(left, above[i], corner));
                }
                rows.Write(filtered);
                (row, above) = (above, row);
            }
        }
        using var file = new MemoryStream();
        file.Write(Signature);
        Span<byte> head = stackalloc byte[13];
        BinaryPrimitives.WriteInt32BigEndian(head, picture.Width);
        BinaryPrimitives.WriteInt32BigEndian(head[4..], picture.Height);
        head[8] = 8;
        head[9] = (byte)(withAlpha ? ColorKind.RgbAlpha : ColorKind.Rgb);
        WriteChunk(file, "IHDR"u8, head);
        WriteChunk(file, "IDAT"u8, packed.ToArray());
        WriteChunk(file, "IEND"u8, []);
        return file.ToArray();
    }

    private static void WriteChunk(Stream file, ReadOnlySpan<byte> name, ReadOnlySpan<byte> data)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        file.Write(number);
        file.Write(name);
        file.Write(data);
        var sum = Checksum(Checksum(~0u, name), data);
        BinaryPrimitives.WriteUInt32BigEndian(number, ~sum);
        file.Write(number);
    }

    /// <summary>
    /// CRC-32, bit by bit. Takes and returns the running value without the inversions at the start
    /// and the end, so that name and data can be chained.
    /// </summary>
    private static uint Checksum(uint sum, ReadOnlySpan<byte> data)
    {
        foreach (var b in data)
        {
            sum ^= b;
            for (int k = 0; k < 8; k++)
                sum = (sum & 1) != 0 ? sum >> 1 ^ 0xEDB88320 : sum >> 1;
        }
        return sum;
    }

    /// <summary>The Paeth predictor of the PNG format.</summary>
    private static int Paeth(int left, int above, int corner)
    {
        // For left 10, above 20 and corner 12 the guess is 18, and above is nearest with a
        // distance of 2. Ties go to left, then above; the format fixes this order.
        int guess = left + above - corner,
            a = Math.Abs(guess - left),
            b = Math.Abs(guess - above),
            c = Math.Abs(guess - corner);
        return a <= b && a <= c ? left
            : b <= c ? above
            : corner;
    }

    /// <summary>
    /// The numbers are those in the file, as header bytes are cast to and from them.
    /// </summary>
    private enum ColorKind : byte
    {
        Gray = 0,
        Rgb = 2,
        Palette = 3,
        GrayAlpha = 4,
        RgbAlpha = 6,
    }

    private readonly record struct Head(int Width, int Height, int Depth, ColorKind Kind, bool Interlaced)
    {
        public int Channels =>
            Kind switch
            {
                ColorKind.Rgb => 3,
                ColorKind.GrayAlpha => 2,
                ColorKind.RgbAlpha => 4,
                _ => 1,
            };
        public int BitsPerPixel => Channels * Depth;

        public static bool TryRead(ReadOnlySpan<byte> data, out Head head)
        {
            head = default;
            if (data.Length != 13)
                return false;
            head = new(
                BinaryPrimitives.ReadInt32BigEndian(data),
                BinaryPrimitives.ReadInt32BigEndian(data[4..]),
                data[8],
                (ColorKind)data[9],
                data[12] == 1
            );
            // Pixel relies on these combinations: a depth below 8 implies a single channel.
            var fits = head.Kind switch
            {
                ColorKind.Gray => head.Depth is 1 or 2 or 4 or 8 or 16,
                ColorKind.Palette => head.Depth is 1 or 2 or 4 or 8,
                ColorKind.Rgb or ColorKind.GrayAlpha or ColorKind.RgbAlpha => head.Depth is 8 or 16,
                _ => false,
            };
            return fits && head.Width > 0 && head.Height > 0;
        }
    }
}
