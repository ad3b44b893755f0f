using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;

namespace Korvanth.Vashmere.Tools;

/// <summary>An account for tests. Its token works like a password, so don't log it or store it elsewhere.</summary>
public sealed class RankedTestAccount
{
    public bool Enabled = true;
    public string Id = "";
    public string Uid = "";
    public string Token = "";
}

/// <summary>
/// The test accounts of this computer. They are stored in a file next to the player's own account, with random tokens. The backend only
/// accepts them if its settings allow it.
/// </summary>
internal static class TestAccounts
{
    private const int Count = 4;

    private static readonly Log _log = Log.GetLogger(nameof(TestAccounts));

    private static string FilePath => Path.Combine(App.Current.DataFolder, "test-accounts.json");

    public static RankedTestAccount[] Load()
    {
        if (File.Exists(FilePath))
            return Json.Read<RankedTestAccount[]>(File.ReadAllText(FilePath)) ?? [];
        RankedTestAccount[] accounts =
        [
            .. Enumerable
                .Range(1, Count)
                .Select(number => new RankedTestAccount
                {
                    Id = $"{number}",
                    Uid = $"Tester {number}",
                    Token = Guid.NewGuid().ToString("N"),
                }),
        ];
        PrivateFile.Write(FilePath, Json.Write(accounts, indent: true));
        return accounts;
    }

    public static async Task SignIn(ZenkEnvironment environment, string token)
    {
        _log.Info("Connecting to zenk");
        if (!ZenkPlayerApi.IsInitialized)
        {
            var home = HomeServer.Current ?? throw new InvalidOperationException("Nobody has said where the backend is.");
            BackendLifeline.Begin(environment, HomeServer.Join(await Task.Run(home.Open)));
        }
        if (!ZenkPlayerApi.Instance.IsConnectedAndReady)
        {
            ZenkEngineApi.SetZenkIp();
            var device = new Korvanth.Zenk.DeviceInfo { DeviceId = Device.Id, DeviceModel = Device.Model };
            await ZenkPlayerApi.Instance.SignInAsync(new TokenCredential(token), device);
            Regions.Initialize();
        }
        _log.Info("Connected successfully");
    }
}
