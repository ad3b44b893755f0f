using System.Buffers.Binary;
using System.Text;

namespace Korvanth.Engine;

/// <summary>
/// The Inter font (Open Font License). Its files are in an assembly of its package, which is embedded into this one as data, so that the
/// repository contains no font.
/// </summary>
internal static class FontFiles
{
    private static readonly Lazy<Dictionary<string, FontFace>> _faces = new(Find);

    /// <param name="weight">The name of the font weight, such as "SemiBold".</param>
    public static FontFace Get(string weight) => _faces.Value[weight];

    private static Dictionary<string, FontFace> Find()
    {
        using var stream = typeof(FontFiles).Assembly.GetManifestResourceStream("inter-fonts")!;
        var data = new byte[stream.Length];
        stream.ReadExactly(data);
        var found = new Dictionary<string, FontFace>();
        ReadOnlySpan<byte> mark = [0, 1, 0, 0, 0];
        for (int at = 0; ; at += 4)
        {
            int next = data.AsSpan(at).IndexOf(mark);
            if (next < 0)
                return found;
            at += next;
            if (Read(data, at) is var (weight, file))
                found[weight] = new(file);
        }
    }

    // A font begins with a list of its tables, which also contains its size. The table "name" contains its name.
    private static (string Weight, byte[] File)? Read(byte[] data, int at)
    {
        int tables = BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at + 4));
        if (tables is <= 7 or >= 40)
            return null;
        uint end = 0,
            names = 0;
        for (int i = 0; i < tables; i++)
        {
            var table = data.AsSpan(at + 12 + 16 * i, 16);
            if (table[..4].ContainsAnyExceptInRange((byte)32, (byte)126))
                return null;
            uint offset = BinaryPrimitives.ReadUInt32BigEndian(table[8..]),
                length = BinaryPrimitives.ReadUInt32BigEndian(table[12..]);
            end = Math.Max(end, (offset + length + 3) & ~3u);
            if (table[..4].SequenceEqual("name"u8))
                names = offset;
        }
        if (names == 0 || at + end > data.Length)
            return null;
        var file = data.AsSpan(at, (int)end);
        return FullName(file[(int)names..]) is { } name ? (name.Replace("Inter ", ""), file.ToArray()) : null;
    }

    private static string? FullName(ReadOnlySpan<byte> names)
    {
        const int unicode = 3,
            fullName = 4;
        int count = BinaryPrimitives.ReadUInt16BigEndian(names[2..]),
            texts = BinaryPrimitives.ReadUInt16BigEndian(names[4..]);
        for (int i = 0; i < count; i++)
        {
            var entry = names[(6 + 12 * i)..];
            if (BinaryPrimitives.ReadUInt16BigEndian(entry) == unicode && BinaryPrimitives.ReadUInt16BigEndian(entry[6..]) == fullName)
                return Encoding.BigEndianUnicode.GetString(
                    names.Slice(texts + BinaryPrimitives.ReadUInt16BigEndian(entry[10..]), BinaryPrimitives.ReadUInt16BigEndian(entry[8..]))
                );
        }
        return null;
    }
}
