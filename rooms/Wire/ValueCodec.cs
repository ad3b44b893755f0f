/*
 * Turns property values, event contents and other loosely typed data into bytes and back. Write
 * puts a kind byte before each value and calls itself through WriteList and WriteTable for nested
 * ones; Read follows the same path by the kind byte, and Skip walks over the same bytes without
 * building anything. A new type therefore needs a branch in Write, Read, Skip and SizeOf. Writing
 * reports bad values with an exception, while reading marks the reader as failed and returns
 * something harmless to hold, so callers must look at Failed before they use a result.
 */
using System.Text;

namespace Korvanth.Rooms.Wire;

/// <summary>Finds players by id.</summary>
internal interface IPlayerDirectory
{
    /// <summary>Also finds players who have left. Returns null for unknown ids.</summary>
    PhotonPlayer? PlayerOf(int number);
}

/// <summary>Converts values to bytes: one byte for the exact type, then the content. Other types cannot be sent.</summary>
internal static class ValueCodec
{
    /// <summary>
    /// Values at depth 0 to 8 are accepted. A list or table at depth 8 can only be empty, because
    /// its elements would be at depth 9. Write, Read and Skip must count alike.
    /// </summary>
    public const int MaxDepth = 8;

    /// <summary>
    /// The position of a name is its number in the message, from 0 for Null to 17 for Table.
    /// Inserting or moving one changes the numbers of those behind it, and both sides must agree on
    /// them.
    /// </summary>
    private enum Kind : byte
    {
        Null,
        False,
        True,
        Byte,
        Int16,
        Int32,
        Float,
        Double,
        Text,
        Vector,
        Turn,
        Bytes,
        Int16s,
        Int32s,
        Texts,
        List,
        Player,
        Table,
    }

    // Reuses boxed small values. Otherwise a malicious message could create many objects from few bytes.
    private static readonly object[] _booleans = [false, true];
    /// <summary>
    /// The index equals the value, so any byte finds its box without a range check.
    /// </summary>
    private static readonly object[] _bytes = [.. Enumerable.Range(0, 256).Select(i => (object)(byte)i)];

    /// <param name="what">Names the value in the exception for an unsupported type.</param>
    public static void Write(ByteWriter to, object? value, object what, int depth = 0)
    {
        // This also ends the recursion for a list or table that contains itself. Bytes written
        // before an exception stay in the writer.
        if (depth > MaxDepth)
            throw new ArgumentException($"{what} holds values nested more than {MaxDepth} deep.");
        switch (RoomValue.WithoutEnums(value))
        {
            case null:
                to.Byte((byte)Kind.Null);
                break;
            case bool v:
                to.Byte((byte)(v ? Kind.True : Kind.False));
                break;
            case byte v:
                to.Byte((byte)Kind.Byte);
                to.Byte(v);
                break;
            case short v:
                to.Byte((byte)Kind.Int16);
                to.Int16(v);
                break;
            case int v:
                to.Byte((byte)Kind.Int32);
                to.Int32(v);
                break;
            case float v:
                to.Byte((byte)Kind.Float);
                to.Float(v);
                break;
            case double v:
                to.Byte((byte)Kind.Double);
                to.Double(v);
                break;
            case string v:
                to.Byte((byte)Kind.Text);
                to.Text(v);
                break;
            case Vector3 v:
                to.Byte((byte)Kind.Vector);
                to.Vector(v);
                break;
            case Quaternion v:
                to.Byte((byte)Kind.Turn);
                to.Turn(v);
                break;
            // In C# an sbyte[] also matches byte[], and an uint[] also matches int[], so the exact type must be compared.
            case byte[] v when v.GetType() == typeof(byte[]):
                to.Byte((byte)Kind.Bytes);
                to.Block(v);
                break;
            case short[] v when v.GetType() == typeof(short[]):
                to.Byte((byte)Kind.Int16s);
                to.Array(v);
                break;
            case int[] v when v.GetType() == typeof(int[]):
                to.Byte((byte)Kind.Int32s);
                to.Array(v);
                break;
            // No exact comparison is needed, because string is sealed and only a string[] matches.
            // This case must stay before object[], which a string[] also matches.
            case string?[] v:
                to.Byte((byte)Kind.Texts);
                to.Packed(v.Length);
                foreach (var text in v)
                    to.Text(text);
                break;
            // Arrays of other classes, such as PhotonPlayer[], match object[] too. They would come
            // back as object[], so they are left to the exception below.
            case object?[] v when v.GetType() == typeof(object[]):
                to.Byte((byte)Kind.List);
                WriteList(to, v, what, depth + 1);
                break;
            case PhotonPlayer v:
                to.Byte((byte)Kind.Player);
                // Only the id travels. The reader looks up its own object for it.
                to.Int32(v.actorID);
                break;
            case Hashtable v:
                to.Byte((byte)Kind.Table);
                WriteTable(to, v, what, depth + 1);
                break;
            // Null has its own case above, so other.GetType() cannot fail here.
            case var other:
                throw new ArgumentException($"{what} is a {other.GetType().Name}, which cannot be sent.");
        }
    }

    /// <summary>
    /// Elements are written at the given depth, not one deeper. Write adds the one itself for
    /// nested lists, so a list that is passed in directly has its elements at depth 0.
    /// </summary>
    public static void WriteList(ByteWriter to, object?[] list, object what, int depth = 0)
    {
        to.Packed(list.Length);
        foreach (var element in list)
            Write(to, element, what, depth);
    }

    /// <summary>
    /// Writes the count and then each key and value, both with their kinds. A table with only the
    /// byte key 1 and the value true gives 1, 3, 1, 2.
    /// </summary>
    public static void WriteTable(ByteWriter to, Hashtable table, object? within = null, int depth = 0)
    {
        to.Packed(table.Count);
        foreach (var (key, value) in table)
        {
            // ReadKey accepts just these three kinds, so any other key must fail at the sender.
            if (key is not (byte or int or string))
                throw new ArgumentException($"The key {key} is a {key.GetType().Name}; keys are byte, int or text.");
            Write(to, key, key);
            // The description grows with each nested table, so that the exception shows the way to
            // the bad value: The value of "a", at "b", is a Guid, which cannot be sent.
            Write(to, value, within == null ? $"The value of \"{key}\"" : $"{within}, at \"{key}\",", depth);
        }
    }

    /// <summary>
    /// Null can mean a sent null, an unknown player or a failure. Only from.Failed tells the
    /// failure apart.
    /// </summary>
    public static object? Read(ref ByteReader from, IPlayerDirectory players, int depth = 0)
    {
        if (depth > MaxDepth)
        {
            from.Fail();
            return null;
        }
        switch ((Kind)from.Byte())
        {
            case Kind.Null:
                return null;
            case Kind.False:
                return _booleans[0];
            case Kind.True:
                return _booleans[1];
            case Kind.Byte:
                return _bytes[from.Byte()];
            case Kind.Int16:
                return from.Int16();
            case Kind.Int32:
                return from.Int32();
            case Kind.Float:
                return from.Float();
            case Kind.Double:
                return from.Double();
            case Kind.Text:
                // A null value has its own kind, so a text sent with the size 0 becomes an empty
                // one.
                return from.Text() ?? "";
            case Kind.Vector:
                return from.Vector();
            case Kind.Turn:
                return from.Turn();
            case Kind.Bytes:
                return from.Block().ToArray();
            case Kind.Int16s:
                return from.Array<short>();
            case Kind.Int32s:
                return from.Array<int>();
            case Kind.Texts:
                // Unlike a single text, an element may be null, which Text marks with the size 0.
                var texts = new string?[from.Count(1)];
                for (var i = 0; i < texts.Length; i++)
                    texts[i] = from.Text();
                return texts;
            case Kind.List:
                return ReadList(ref from, players, depth + 1);
            case Kind.Player:
                var number = from.Int32();
                // After a failure the number means nothing, so no player is looked up with it.
                return from.Failed ? null : players.PlayerOf(number);
            case Kind.Table:
                return ReadTable(ref from, players, depth + 1);
            default:
                from.Fail();
                return null;
        }
    }

    /// <summary>
    /// After a failure the list keeps its full length, and the elements not yet read are null.
    /// </summary>
    public static object?[] ReadList(ref ByteReader from, IPlayerDirectory players, int depth = 0)
    {
        var count = from.Count(1);
        var list = count == 0 ? [] : new object?[count];
        for (var i = 0; i < count && !from.Failed; i++)
            list[i] = Read(ref from, players, depth);
        return list;
    }

    public static Hashtable ReadTable(ref ByteReader from, IPlayerDirectory players, int depth = 0)
    {
        // The smallest entry has three bytes: two for the key, as its kind and a byte or an empty
        // text, and one for a value such as null.
        var count = from.Count(3);
        var table = new Hashtable(count);
        for (var i = 0; i < count; i++)
        {
            var key = ReadKey(ref from);
            var value = Read(ref from, players, depth);
            // Must come before the assignment, because a failed ReadKey returns null, which cannot
            // be a key. The entries read until then stay in the table.
            if (from.Failed)
                break;
            // If a key comes twice, the later value replaces the earlier one, so the table can
            // hold fewer entries than were announced.
            table[key!] = value;
        }
        return table;
    }

    /// <summary>Keys cannot contain other values, because nested tables as keys could be endless.</summary>
    private static object? ReadKey(ref ByteReader from)
    {
        switch ((Kind)from.Byte())
        {
            case Kind.Byte:
                return _bytes[from.Byte()];
            case Kind.Int32:
                return from.Int32();
            case Kind.Text:
                return from.Text() ?? "";
            default:
                from.Fail();
                return null;
        }
    }

    /// <summary>Reads a value of this type without allocating an object.</summary>
    public static int ReadInt32(ref ByteReader from) => Expect(ref from, Kind.Int32) ? from.Int32() : 0;

    /// <summary>
    /// Another kind gives an empty span and marks the reader as failed. An empty array also gives
    /// an empty span, so only Failed tells them apart.
    /// </summary>
    public static ReadOnlySpan<byte> ReadBytes(scoped ref ByteReader from) => Expect(ref from, Kind.Bytes) ? from.Block() : default;

    /// <summary>
    /// Consumes the kind byte even if it does not match, so the value cannot be tried again as
    /// another kind.
    /// </summary>
    private static bool Expect(scoped ref ByteReader from, Kind kind)
    {
        if ((Kind)from.Byte() == kind)
            return true;
        from.Fail();
        return false;
    }

    /// <summary>The approximate number of bytes of a value. 0 for a value that cannot be sent.</summary>
    public static int SizeOf(object? value) =>
        1
        + value switch
        {
            null or bool => 0,
            byte => 1,
            short => 2,
            int or float or PhotonPlayer => 4,
            double => 8,
            string v => 1 + Encoding.UTF8.GetByteCount(v),
            Vector3 => 12,
            Quaternion => 16,
            byte[] v => 2 + v.Length,
            short[] v => 2 + v.Length * 2,
            int[] v => 2 + v.Length * 4,
            object?[] v => 2 + v.Sum(SizeOf),
            Hashtable v => 2 + v.Sum(entry => SizeOf(entry.Key) + SizeOf(entry.Value)),
            _ => 0,
        };

    /// <summary>The number of bytes of a table after these changes.</summary>
    public static int SizeOf(Hashtable table, Hashtable changes)
    {
        // Starts with the changes, including the header of the table, and adds only the entries
        // that they do not replace. If "a" and "b" hold ints and "a" changes to a byte, that is 8
        // for the changes and 8 for "b", so 16. A null among the changes still counts as an entry.
        var size = SizeOf(changes);
        foreach (var (key, value) in table)
            if (!changes.ContainsKey(key))
                size += SizeOf(key) + SizeOf(value);
        return size;
    }

    /// <summary>Skips a value without creating it. Values that pass this check can be read by every client.</summary>
    public static void Skip(ref ByteReader from, int depth = 0)
    {
        if (depth > MaxDepth)
        {
            from.Fail();
            return;
        }
        switch ((Kind)from.Byte())
        {
            case Kind.Null or Kind.False or Kind.True:
                break;
            case Kind.Byte:
                from.Take(1);
                break;
            case Kind.Int16:
                from.Take(2);
                break;
            // The id is not looked up. An unknown player passes here, just as Read returns null
            // for one without failing.
            case Kind.Int32 or Kind.Player:
                from.Take(4);
                break;
            case Kind.Float:
                // Reads the number instead of taking four bytes, so that it passes through the
                // same method as in Read and is rejected in the same cases. The same goes for
                // doubles, vectors and turns.
                from.Float();
                break;
            case Kind.Double:
                from.Double();
                break;
            case Kind.Text:
                from.SkipText();
                break;
            case Kind.Vector:
                from.Vector();
                break;
            case Kind.Turn:
                from.Turn();
                break;
            case Kind.Bytes:
                from.Block();
                break;
            case Kind.Int16s:
                // Count returns elements and Take wants bytes, so three shorts skip six bytes.
                from.Take(from.Count(2) * 2);
                break;
            case Kind.Int32s:
                from.Take(from.Count(4) * 4);
                break;
            case Kind.Texts:
                for (var left = from.Count(1); left > 0 && !from.Failed; left--)
                    from.SkipText();
                break;
            case Kind.List:
                SkipList(ref from, depth + 1);
                break;
            case Kind.Table:
                SkipTable(ref from, depth + 1);
                break;
            default:
                from.Fail();
                break;
        }
    }

    /// <summary>
    /// The counterpart of ReadList, with the same depth for the elements. The loop ends at the
    /// first failure, so a large count costs no further rounds.
    /// </summary>
    public static void SkipList(ref ByteReader from, int depth = 0)
    {
        for (var left = from.Count(1); left > 0 && !from.Failed; left--)
            Skip(ref from, depth);
    }

    private static void SkipTable(ref ByteReader from, int depth)
    {
        for (var left = from.Count(3); left > 0 && !from.Failed; left--)
        {
            // Looks at the kind without consuming it, since Skip needs it next. A list or table as
            // key must not get through, because the key is skipped from depth 0 and nesting
            // through keys would escape the limit. Without the check of Left, Rest[0] would throw
            // at the end of the data.
            if (from.Left > 0 && (Kind)from.Rest[0] is not (Kind.Byte or Kind.Int32 or Kind.Text))
                from.Fail();
            Skip(ref from);
            Skip(ref from, depth);
        }
    }
}
