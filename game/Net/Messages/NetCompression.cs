namespace Korvanth.Vashmere.Networking;

/// <summary>Compresses floats and angles to one or two bytes. Values that are too large overflow.</summary>
public static class NetCompression
{
    /// <summary>Stores an angle from -180 to 180 degrees in hundredths of a degree.</summary>
    public static short CompressAngle(float degrees) => (short)(Wrap(degrees) * 100);

    public static float DecompressHundredths(short value) => value / 100f;

    /// <summary>Stores a value from -100 to 100 in hundredths.</summary>
    public static short CompressSigned100(float value) => (short)(Math.Clamp(value, -100, 100) * 100);

    public static float DecompressHundredths2(short value) => value / 100f;

    /// <summary>Stores a value from about -1 to 1 in hundredths.</summary>
    public static sbyte CompressUnitByte(float value) => (sbyte)((int)MathF.Round(value * 100) % 110);

    public static float DecompressUnitByte(sbyte value) => value / 100f;

    public static sbyte CompressAngleByte(float degrees) => CompressUnitByte(Wrap(degrees) / 180);

    public static float DecompressAngleByte(sbyte value) => value / 100f * 180;

    /// <summary>Stores a value in steps of 0.05.</summary>
    public static sbyte CompressTwentiethByte(float value) => (sbyte)((int)(value * 100) % 510 / 5);

    public static float DecompressTwentiethByte(sbyte value) => value * 5 / 100f;

    private static float Wrap(float degrees)
    {
        var whole = (int)degrees;
        var angle = degrees - whole + whole % 360;
        return angle > 180 ? angle - 360
            : angle < -180 ? angle + 360
            : angle;
    }
}
