using System.Buffers.Binary;
using System.Text;
using Raylib_cs;

namespace Korvanth.Engine;

/// <summary>A letter as a mask. Its position is relative to the baseline, with y down.</summary>
internal readonly record struct LetterMask(byte[] Mask, int Width, int Height, int X, float Y);

/// <summary>One font file. Its character widths are exact, while the drawing library only uses whole pixels.</summary>
internal sealed class FontFace
{
    private readonly byte[] _file;
    private readonly int _unitsPerEm,
        _advances,
        _advanceCount;
    private readonly float _ascent,
        _descent;

    // From characters to glyphs of the file. 0 for missing ones.
    private readonly ushort[] _glyphs = new ushort[0x10000];

    public FontFace(byte[] file)
    {
        _file = file;
        var tables = new Dictionary<string, int>();
        for (int i = 0, count = Unsigned(4); i < count; i++)
            tables[Encoding.ASCII.GetString(file, 12 + i * 16, 4)] = Long(12 + i * 16 + 8);
        _unitsPerEm = Unsigned(tables["head"] + 18);
        _advances = tables["hmtx"];
        _advanceCount = Unsigned(tables["hhea"] + 34);
        _ascent = (short)Unsigned(tables["hhea"] + 4) / (float)_unitsPerEm;
        _descent = -(short)Unsigned(tables["hhea"] + 6) / (float)_unitsPerEm;
        int map = tables["cmap"];
        for (int i = 0, count = Unsigned(map + 2); i < count; i++)
            if (Unsigned(map + Long(map + 8 + i * 8)) == 4)
            {
                ReadSegments(map + Long(map + 8 + i * 8));
                break;
            }
    }

    private ushort Unsigned(int at) => BinaryPrimitives.ReadUInt16BigEndian(_file.AsSpan(at));

    private int Long(int at) => (int)BinaryPrimitives.ReadUInt32BigEndian(_file.AsSpan(at));

    // Reads format 4 of the character map: ranges of characters, each with an offset or its own table.
    private void ReadSegments(int table)
    {
        int segments = Unsigned(table + 6) / 2;
        for (int k = 0; k < segments; k++)
        {
            int end = Unsigned(table + 14 + k * 2),
                start = Unsigned(table + 16 + segments * 2 + k * 2),
                shift = Unsigned(table + 16 + segments * 4 + k * 2),
                at = table + 16 + segments * 6 + k * 2,
                offset = Unsigned(at);
            for (int sign = start; sign <= end && sign < 0xffff; sign++)
            {
                int glyph = offset == 0 ? sign + shift : Unsigned(at + offset + (sign - start) * 2);
                if (offset != 0 && glyph != 0)
                    glyph += shift;
                _glyphs[sign] = (ushort)glyph;
            }
        }
    }

    public bool Has(char sign) => _glyphs[sign] != 0;

    /// <summary>The width of a character as a share of the font size.</summary>
    public float Advance(char sign) => Unsigned(_advances + Math.Min(_glyphs[sign], _advanceCount - 1) * 4) / (float)_unitsPerEm;

    /// <summary>Does not need a window.</summary>
    public unsafe LetterMask Draw(char sign, int size)
    {
        int height = (int)MathF.Round(size * (_ascent + _descent)),
            code = sign;
        fixed (byte* file = _file)
        {
            var info = Raylib.LoadFontData(file, _file.Length, height, &code, 1, FontType.Default);
            var image = info->Image;
            var mask = new Span<byte>(image.Data, image.Width * image.Height).ToArray();
            // The library measures from the top of the line, which is one ascent above the baseline.
            var letter = new LetterMask(
                mask,
                image.Width,
                image.Height,
                info->OffsetX,
                info->OffsetY - height * _ascent / (_ascent + _descent)
            );
            Raylib.UnloadFontData(info, 1);
            return letter;
        }
    }
}
