/*
 * Reads typed columns from the row at which the reader currently stands. It copies nothing, so use
 * it before the reader moves on or closes.
 */
using Microsoft.Data.Sqlite;

namespace Korvanth.Zenk.Server.Data;

/// <summary>One row of a result. Null reads as the default value of the type.</summary>
internal readonly struct Row(SqliteDataReader reader)
{
    public bool Has(int column) => !reader.IsDBNull(column);

    public string Text(int column) => Has(column) ? reader.GetString(column) : "";

    public int Int(int column) => Has(column) ? reader.GetInt32(column) : 0;

    public long Long(int column) => Has(column) ? reader.GetInt64(column) : 0;

    public bool Flag(int column) => Long(column) != 0;

    public byte[] Bytes(int column) => Has(column) ? reader.GetFieldValue<byte[]>(column) : [];

    public T Message<T>(int column)
        where T : IMessage<T>, new()
    {
        // A null column merges zero bytes, which leaves a new message with its defaults.
        var message = new T();
        message.MergeFrom(Bytes(column));
        return message;
    }
}
