namespace Korvanth.Zenk.Server.Market;

/// <summary>
/// Players whose clients are loading their inventory and requests. Their requests are not matched meanwhile, because a client could not
/// tell whether its data already includes the deal.
/// </summary>
internal sealed class Readers(Backend backend) : Service(backend)
{
    private static readonly TimeSpan _longest = TimeSpan.FromSeconds(3);

    private readonly Dictionary<string, Reader> _readers = [];

    // Limits how often a player can delay deals by signing in again.
    private readonly Pace _pace = new(backend.World, 2, TimeSpan.FromSeconds(20));

    [Flags]
    public enum Part
    {
        Inventory = 1,
        Processing = 2,
        Open = 4,
    }

    public IEnumerable<string> All => _readers.Keys;

    public bool Contains(string player) => _readers.ContainsKey(player);

    public void Add(string player)
    {
        if (!_pace.TryCount(player))
            return;
        End(player);
        _readers[player] = new Reader(Backend.After(_longest, () => End(player)));
    }

    public void HasRead(string player, Part part)
    {
        if (!_readers.TryGetValue(player, out var reader))
            return;
        reader.Left &= ~part;
        if (reader.Left == 0)
            Backend.After(TimeSpan.Zero, () => End(player)); // the answer goes first
    }

    private void End(string player)
    {
        if (!_readers.Remove(player, out var reader))
            return;
        reader.Patience.Cancel();
        Backend.OrderBook.MatchAll(player);
    }

    private sealed class Reader(Alarm patience)
    {
        public Alarm Patience => patience;
        public Part Left { get; set; } = Part.Inventory | Part.Processing | Part.Open;
    }
}
