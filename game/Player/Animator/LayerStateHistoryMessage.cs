namespace Korvanth.Vashmere.Player;

/// <summary>
/// The states of an animator's layers over several frames. Each frame is a row, oldest first, with one record per layer.
/// </summary>
public sealed class LayerStateHistoryMessage : NetMessage
{
    public List<List<LayerStateMessage>> rows = [];

    public override void Deserialize(NetReader reader)
    {
        rows.Clear();
        var (rowCount, columnCount) = (reader.ReadByte(), reader.ReadByte());
        for (var r = 0; r < rowCount; r++)
        {
            var row = new List<LayerStateMessage>(columnCount);
            for (var c = 0; c < columnCount; c++)
            {
                var layer = new LayerStateMessage { Layer = c, Time = reader.ReadFloat() };
                layer.Deserialize(reader);
                row.Add(layer);
            }
            rows.Add(row);
        }
    }

    /// <summary>Writes the rows. All of them must be as long as the first.</summary>
    public override void Serialize(NetWriter writer)
    {
        var columns = rows.Count > 0 ? rows[0]!.Count : 0;
        writer.Write((byte)rows.Count);
        writer.Write((byte)columns);
        foreach (var row in rows)
            for (var c = 0; c < columns; c++)
            {
                writer.Write(row[c].Time);
                row[c].Serialize(writer);
            }
    }
}
