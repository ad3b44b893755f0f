namespace Korvanth.Vashmere.Main;

/// <summary>The file with the private key that signs the player in. Anyone who has a copy can play with their account.</summary>
internal static class AccountFile
{
    public const string Name = "account.pem";

    public static string Path => System.IO.Path.Combine(App.Current.DataFolder, Name);
}
