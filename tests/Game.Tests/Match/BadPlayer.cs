/*
 * Plays a client that sends nonsense, to show that a match withstands it. CallAnything calls
 * random remote methods on existing views, WriteAnything changes properties and raises events, and
 * Lie adds a component that streams spoilt snapshots. All of them draw their values from one
 * seeded random generator, so the same order of calls gives the same choices. Any picks from a
 * list, Value makes an argument for a type, and Message and Spoil make the bytes.
 */
using System.Reflection;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Match;

/// <summary>Sends all kinds of messages at any time with any values. Its client must be the current one.</summary>
internal sealed class BadPlayer(int seed)
{
    private readonly Random _dice = new(seed);
    /// <summary>
    /// Null until Lie is called, which sets it before it adds the Liar that reads it.
    /// </summary>
    private byte[]? _snapshot;

    public void CallAnything()
    {
        var views = Scenes.FindAll<PhotonView>().Where(view => view.viewID > 0).ToArray();
        if (views.Length == 0)
            return;
        var view = Any(views);
        var calls = view.GetComponents<Component>().SelectMany(part => CallsOf(part.GetType())).ToArray();
        if (calls.Length == 0)
            return;
        var call = Any(calls);
        // The receiving side supplies PhotonMessageInfo itself, so it is no argument of the call.
        var arguments = call.GetParameters()
            .Where(one => one.ParameterType != typeof(PhotonMessageInfo))
            .Select(one => Value(one.ParameterType));
        // Both targets go through the server. Buffered calls also reach players who join later.
        view.RPC(call.Name, Any(PhotonTargets.AllViaServer, PhotonTargets.AllBufferedViaServer), [.. arguments]);
    }

    public void WriteAnything()
    {
        // Takes only names that are in use, so that the changes hit values the game reads. The
        // client must be in a room.
        var key = Any(
            PhotonNetwork.room!.CustomProperties.Keys.Concat(PhotonNetwork.player.CustomProperties.Keys).OfType<string>().ToArray()
        );
        var changes = new Hashtable { [key] = Value(Any(typeof(int), typeof(byte), typeof(string), typeof(float))) };
        // Without this, its own client would change to another level and leave the room.
        if (_dice.Next(2) == 0 && key != MatchKeys.LevelName)
            PhotonNetwork.room.SetCustomProperties(changes);
        else
            Any(PhotonNetwork.playerList).SetCustomProperties(changes);
        // Codes from 200 upwards are reserved by the network library, and Next excludes its upper
        // bound.
        PhotonNetwork.RaiseEvent((byte)_dice.Next(200), Value(Any(typeof(int), typeof(string), typeof(byte[]))), true, null);
    }

    /// <summary>From now on, others receive invalid states of this player.</summary>
    public void Lie(PlayerController player)
    {
        // The snapshot is taken before the weapons are removed, so the player goes on claiming
        // weapons that it no longer has.
        _snapshot = player.GetSnapshot().ToBytes();
        foreach (var weapon in player.Weaponry.GetWeapons())
            player.Weaponry.RemoveWeapon(weapon.Slot);
        player.SceneObject.AddComponent<Liar>().Of = this;
    }

    /// <summary>
    /// Includes private methods, because remote calls find their targets by attribute and not by
    /// visibility.
    /// </summary>
    private static IEnumerable<MethodInfo> CallsOf(Type type) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(method => method.IsDefined(typeof(RemoteCallAttribute)));

    /// <summary>
    /// An empty list would throw, so callers check the length first where a list may be empty.
    /// </summary>
    private T Any<T>(params T[] values) => values[_dice.Next(values.Length)];

    /// <summary>
    /// Mixes plausible values with extreme ones. Enums get any number from 0 to 255, whether or not
    /// it has a name, and types not listed get null.
    /// </summary>
    private object? Value(Type type)
    {
        if (type == typeof(int))
            return Any(0, 1, -1, -2, 5, 1001, 2001, 3001, int.MaxValue, int.MinValue);
        if (type == typeof(byte))
            return (byte)_dice.Next(256);
        if (type == typeof(bool))
            return _dice.Next(2) == 0;
        if (type == typeof(float))
            return Number();
        if (type == typeof(string))
            return Any("", "Atlantis", "<size=300>HUGE", "Bomb", new string('x', 400));
        if (type == typeof(Vector3))
            return new Vector3(Number(), Number(), Number());
        if (type == typeof(PhotonPlayer))
            return Any(PhotonNetwork.playerList);
        // Starts from a well-formed message, so that many get past the first checks of the
        // receiver and reach the code behind them.
        if (type == typeof(byte[]))
            return Spoil(Message().ToBytes());
        return type.IsEnum ? Enum.ToObject(type, _dice.Next(256)) : null;
    }

    private float Number() => Any(0, 1, -1, 20, 1e10f, -1e30f, float.MaxValue, _dice.NextSingle() * 10);

    private NetMessage Message()
    {
        var weapon = Any(WeaponManager.Instance.GetAllWeaponParameters()).Id;
        var place = new Vector3(_dice.Next(-20, 20), 3, _dice.Next(-20, 20));
        // Only the last kind is large, because the server disconnects players who send too much.
        return _dice.Next(30) switch
        {
            < 10 => new NetworkMessage { weaponId = weapon, hits = [new BulletHitData { damage = 1, armorPenetration = -1e6f }] },
            < 14 => new WeaponDropMessage { WeaponId = weapon, Position = place },
            < 18 => new GrenadeThrowMessage
            {
                weaponId = weapon,
                position = place,
                direction = Vector3.UnitY,
            },
            < 24 => new GrenadeDetonationData { grenadeIds = [_dice.Next(10)], positions = [place] },
            < 29 => new WeaponTakeRequest { dropId = _dice.Next(20), takerViewId = Any(1001, 2001, 3001) },
            _ => new WeaponDropSnapshotMessage
            {
                WeaponIds = [.. Enumerable.Repeat(weapon, 700)],
                Positions = new Vector3[700],
                Rotations = new Vector3[700],
                Velocities = new Vector3[700],
                ReserveAmmoList = new short[700],
                MagazineAmmoList = new short[700],
            },
        };
    }

    /// <summary>Half of all messages stay unchanged. Bytes of 255 turn floats into NaN.</summary>
    private byte[] Spoil(byte[] message)
    {
        if (_dice.Next(2) == 0)
            return message;
        // Works on a copy, because the Liar passes the same snapshot each time and the damage
        // would otherwise add up.
        var spoilt = message.ToArray();
        // Changes one to three single bytes, since the upper bound 4 is excluded. The same byte
        // may be hit twice.
        for (var changes = _dice.Next(1, 4); changes > 0; changes--)
            spoilt.AsSpan(_dice.Next(spoilt.Length)).Slice(0, 1).Fill((byte)Any(0, 255, _dice.Next(256)));
        // The start leaves room for four bytes: with a length of 9 it is at most 4, and the last
        // byte written is at most 8.
        if (spoilt.Length > 8)
            spoilt.AsSpan(_dice.Next(spoilt.Length - 4), 4).Fill(255);
        return spoilt;
    }

    private sealed class Liar : Component, IStreamed
    {
        /// <summary>
        /// Rises with each state written, so no two carry the same number.
        /// </summary>
        private int _sequence = 100_000;

        public BadPlayer Of { get; set; } = null!;

        public void OnSerializeStream(PhotonStream stream, PhotonMessageInfo info)
        {
            if (!stream.IsWriting)
                return;
            // The order and types of these four values are the format that the receiver reads.
            // Only the last is spoilt, so the damage reaches the code that reads snapshots.
            stream.Write(0);
            stream.Write(_sequence++);
            stream.Write(Time.Now);
            stream.Write(Of.Spoil(Of._snapshot!));
        }
    }
}
