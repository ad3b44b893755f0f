/*
 * Stores entries in insertion order in an array whose first Count slots are in use. Keys pass
 * through RoomValue.WithoutEnums before every search, so an enumeration value and its stored
 * integer find the same entry. Find locates a key by scanning small tables and through a
 * dictionary of array positions in larger ones. That dictionary is built on demand, extended by
 * Append and discarded by Remove and Clear, so it must match the array whenever it is not null.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Korvanth.Rooms;

/// <summary>
/// A table that keeps the order of its entries and the exact types: byte 7 and int 7 are different keys. Enumerations are stored as
/// integers, so that the local copy equals what others receive.
/// </summary>
public sealed class Hashtable : IEnumerable<KeyValuePair<object, object?>>
{
    // Most tables are small. A linear search is faster than an index and needs less memory.
    private const int SmallCount = 8;

    private KeyValuePair<object, object?>[] _entries = [];
    /// <summary>
    /// Maps each key to its index in the array. Null means that Find must build it before a table
    /// above SmallCount is searched.
    /// </summary>
    private Dictionary<object, int>? _places;

    public Hashtable() { }

    public Hashtable(int capacity) => _entries = capacity == 0 ? [] : new KeyValuePair<object, object?>[capacity];

    public Hashtable(Hashtable other)
        : this(other.Count)
    {
        foreach (var (key, value) in other)
            this[key] = value;
    }

    public int Count { get; private set; }

    /// <summary>Null if the key does not exist.</summary>
    public object? this[object key]
    {
        // A stored null looks the same as a missing key here; ContainsKey and TryGetValue tell
        // them apart.
        get => TryGetValue(key, out var value) ? value : null;
        set
        {
            key = RoomValue.WithoutEnums(key)!;
            value = RoomValue.WithoutEnums(value);
            var place = Find(key);
            // Replacing an entry keeps its position in the order and leaves the positions in the
            // dictionary valid.
            if (place >= 0)
                _entries[place] = new(key, value);
            else
                Append(key, value);
        }
    }

    public IEnumerable<object> Keys => this.Select(entry => entry.Key);
    public IEnumerable<object?> Values => this.Select(entry => entry.Value);

    public void Add(object key, object? value)
    {
        if (ContainsKey(key))
            throw new ArgumentException($"The table holds the key {key} already.", nameof(key));
        this[key] = value;
    }

    public bool ContainsKey(object key) => Find(RoomValue.WithoutEnums(key)!) >= 0;

    public bool TryGetValue(object key, [MaybeNullWhen(false)] out object? value)
    {
        var place = Find(RoomValue.WithoutEnums(key)!);
        value = place >= 0 ? _entries[place].Value : null;
        return place >= 0;
    }

    public bool Remove(object key)
    {
        var place = Find(RoomValue.WithoutEnums(key)!);
        if (place < 0)
            return false;
        Count--;
        // Count is already reduced here. Removing place 1 of 5 entries moves the 3 entries behind
        // it down by one, and the next line clears slot 4 to release its references.
        Array.Copy(_entries, place + 1, _entries, place, Count - place);
        _entries[Count] = default;
        // The entries behind the gap have new positions, so the next search of a large table must
        // rebuild the dictionary.
        _places = null;
        return true;
    }

    public void Clear()
    {
        _entries = [];
        _places = null;
        Count = 0;
    }

    /// <summary>Copies all values of the other table. A null value removes the key.</summary>
    public void Merge(Hashtable changes)
    {
        foreach (var (key, value) in changes)
            if (value == null)
                Remove(key);
            else
                this[key] = value;
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<KeyValuePair<object, object?>> IEnumerable<KeyValuePair<object, object?>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => "{" + string.Join(", ", this.Select(e => $"{e.Key}: {RoomValue.Describe(e.Value)}")) + "}";

    /// <summary>
    /// Expects a key already converted by WithoutEnums. Returns -1 if there is none.
    /// </summary>
    private int Find(object key)
    {
        if (Count <= SmallCount)
        {
            for (var i = 0; i < Count; i++)
                if (_entries[i].Key.Equals(key))
                    return i;
            return -1;
        }
        if (_places == null)
        {
            _places = new(_entries.Length);
            for (var i = 0; i < Count; i++)
                _places[_entries[i].Key] = i;
        }
        return _places.GetValueOrDefault(key, -1);
    }

    private void Append(object key, object? value)
    {
        // The capacity grows from 0 to 4, 8, 16 and so on.
        if (Count == _entries.Length)
            Array.Resize(ref _entries, Math.Max(4, Count * 2));
        _entries[Count] = new(key, value);
        // Count is still the index of the new entry, so this must run before the increment.
        _places?.Add(key, Count);
        Count++;
    }

    /// <summary>Enumerates the current entries. Values may be replaced meanwhile.</summary>
    public struct Enumerator(Hashtable table) : IEnumerator<KeyValuePair<object, object?>>
    {
        private int _next;

        public KeyValuePair<object, object?> Current { get; private set; }
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            // Count is read at each step, so entries appended during the enumeration are visited
            // too. A removal shifts later entries down and can make the enumeration skip one.
            if (_next >= table.Count)
                return false;
            Current = table._entries[_next++];
            return true;
        }

        public void Reset() => _next = 0;

        public readonly void Dispose() { }
    }
}
