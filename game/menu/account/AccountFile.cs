namespace Korvanth.Vashmere.Main;

/// <summary>The key of this computer's player. Whoever has the file is the player.</summary>
internal static class AccountFile
{
    public const string Name = "account.pem";

    public static string Path => System.IO.Path.Combine(App.Current.DataFolder, Name);
}
