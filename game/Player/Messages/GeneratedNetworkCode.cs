/*
 * Turns arrays and nested records into message bytes and back. The message classes call the public
 * pairs from Serialize and Deserialize, and the array pairs pass through the private WriteArray
 * and ReadArray, which handle the length and the loop. No state is kept here, as the position in
 * the data belongs to the writer or reader. Both methods of a pair must therefore use the same
 * order and encoding, and can only be changed together.
 */
namespace Korvanth.Vashmere.Networking;

/// <summary>
/// Writes and reads the records and arrays inside messages. An array has a 16-bit length. Null is written as an empty array.
/// </summary>
public static class GeneratedNetworkCode
{
    public static void WriteWeaponControllerCmd(NetWriter writer, WeaponControllerCmd value)
    {
        writer.Write(value.fire);
        writer.Write(value.aim);
        writer.Write(value.reload);
        writer.Write(value.defuse);
        writer.Write(value.inspect);
    }

    /// <summary>
    /// Initializers run from top to bottom, so their order here must match the order of the writes
    /// above.
    /// </summary>
    public static WeaponControllerCmd ReadWeaponControllerCmd(NetReader reader) =>
        new()
        {
            fire = reader.ReadBool(),
            aim = reader.ReadBool(),
            reload = reader.ReadBool(),
            defuse = reader.ReadBool(),
            inspect = reader.ReadBool(),
        };

    public static void WriteArrayMecanimTransitionInfo(NetWriter writer, MecanimTransitionInfo[]? value) => WriteArray(writer, value);

    public static MecanimTransitionInfo[] ReadArrayMecanimTransitionInfo(NetReader reader) => ReadArray<MecanimTransitionInfo>(reader);

    public static void WriteArrayBulletHitData(NetWriter writer, BulletHitData[]? value) => WriteArray(writer, value);

    public static BulletHitData[] ReadArrayBulletHitData(NetReader reader) => ReadArray<BulletHitData>(reader);

    public static void WriteArraySurfaceHit(NetWriter writer, SurfaceHit[]? value) => WriteArray(writer, value);

    public static SurfaceHit[] ReadArraySurfaceHit(NetReader reader) => ReadArray<SurfaceHit>(reader);

    public static void WriteRecoilSyncData(NetWriter writer, RecoilSyncData value) => writer.Write(value);

    public static RecoilSyncData ReadRecoilSyncData(NetReader reader) => Read<RecoilSyncData>(reader);

    public static void WriteArraySingleShotData(NetWriter writer, SingleShotData[]? value) => WriteArray(writer, value);

    public static SingleShotData[] ReadArraySingleShotData(NetReader reader) => ReadArray<SingleShotData>(reader);

    public static void WriteArrayInt32(NetWriter writer, int[]? value) =>
        WriteArray(writer, value, static (w, element) => w.WritePacked(element));

    /// <summary>
    /// The 1 is the fewest bytes that a packed number can take. With 3 bytes left, a count of 4 is
    /// refused.
    /// </summary>
    public static int[] ReadArrayInt32(NetReader reader) => ReadArray(reader, 1, static r => (int)r.ReadPacked());

    public static void WriteArrayVector3(NetWriter writer, Vector3[]? value) =>
        WriteArray(writer, value, static (w, element) => w.Write(element));

    /// <summary>
    /// A vector is three floats of 4 bytes, so 12 bytes. A count of 10 needs 120 bytes and is
    /// refused if only 100 are left.
    /// </summary>
    public static Vector3[] ReadArrayVector3(NetReader reader) => ReadArray(reader, 12, static r => r.ReadVector3());

    private static T Read<T>(NetReader reader)
        where T : NetMessage, new()
    {
        var value = new T();
        value.Deserialize(reader);
        return value;
    }

    private static void WriteArray<T>(NetWriter writer, T[]? value)
        where T : NetMessage => WriteArray(writer, value, static (w, element) => w.Write(element));

    /// <summary>
    /// Records differ in size, so 1 byte is only a rough lower limit. Passing the check does not
    /// prove that all elements are there.
    /// </summary>
    private static T[] ReadArray<T>(NetReader reader)
        where T : NetMessage, new() => ReadArray(reader, 1, Read<T>);

    private static void WriteArray<T>(NetWriter writer, T[]? value, Action<NetWriter, T> write)
    {
        // An array may have at most 65,535 elements, the most that 16 bits can count. The loop
        // below writes every element, whatever number was written here.
        writer.Write((ushort)(value?.Length ?? 0));
        foreach (var element in value ?? [])
            write(writer, element);
    }

    private static T[] ReadArray<T>(NetReader reader, int smallestElement, Func<NetReader, T> read)
    {
        // The product below cannot overflow: even 65,535 vectors of 12 bytes give only 786,420.
        var count = reader.ReadUInt16();
        // Check this before memory is allocated for elements that the message cannot contain.
        if (count * smallestElement > reader.Left)
            throw new IndexOutOfRangeException($"{count} elements are announced, but only {reader.Left} bytes follow.");
        // The result is never null, so an array that was null when sent arrives empty.
        var value = count == 0 ? [] : new T[count];
        for (var i = 0; i < count; i++)
            value[i] = read(reader);
        return value;
    }
}
