using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

/// <summary>The actions in a match that have a key.</summary>
public enum GameKey
{
    Walk,
    Crouch,
    Jump,
    Reload,
    Use,
    Inspect,
    Drop,
    Buy,
    PreviousKind,
    NextKind,
    Map,
    Scoreboard,
    Chat,
    VoteYes,
    VoteNo,
}

/// <summary>
/// Checks the keys of the game. The keys are defined in "Settings/Keys". While a dialog is open, no key counts as pressed, but it can still be
/// released.
/// </summary>
public static class Keys
{
    private static readonly Key[] _numbers = [Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8, Key.D9, Key.D0];

    private static readonly PerApp<KeyTable> _table = new(() => ResourceLoader.Load<KeyTable>("Settings/Keys"));

    private static KeyTable Table => _table.Value;

    public static bool Down(GameKey key) => !Dialogs.AreOpen && Input.KeyDown(Table[key].Key);

    public static bool Up(GameKey key) => Input.KeyUp(Table[key].Key);

    public static bool Held(GameKey key) => !Dialogs.AreOpen && Input.KeyHeld(Table[key].Key);

    /// <inheritdoc cref="Input.Use"/>
    public static void Use(GameKey key) => Input.Use(Table[key].Key);

    /// <summary>Returns the row of a list that the player chooses with a number key, from 0 to 9. Returns -1 if no such key is pressed.</summary>
    public static int DownRow() => Dialogs.AreOpen ? -1 : Array.FindIndex(_numbers, Input.KeyDown);

    /// <summary>Returns the text that is printed on the key.</summary>
    public static string NameOf(GameKey key) => Table[key].Name;
}

public sealed class KeyTable : DataAsset, IAfterLoad
{
    [Items]
    private Binding[] _bindings = [];

    private readonly Binding[] _byKey = new Binding[Enum.GetValues<GameKey>().Length];

    public Binding this[GameKey key] => _byKey[(int)key];

    public void AfterLoad()
    {
        foreach (var key in Enum.GetValues<GameKey>())
            _byKey[(int)key] =
                Array.Find(_bindings, binding => binding.For == key) ?? throw new FormatException($"no key is bound for {key}");
    }
}

/// <summary>A key and its action.</summary>
public sealed class Binding
{
    [Field]
    private string _name = "";

    /// <summary>The action of the key.</summary>
    public GameKey For;
    public Key Key;

    /// <summary>The text that is printed on the key.</summary>
    public string Name => _name.Length > 0 ? _name : Input.NameOf(Key);
}
