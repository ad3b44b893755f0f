using Korvanth.Vashmere.Main;
using Korvanth.Workshop;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Complete clients, screens included, whose players are signed in at one backend. Steps move them all.</summary>
internal sealed class Residents : IDisposable
{
    /// <param name="names">One client for each.</param>
    public Residents(params string[] names)
        : this(new Bench(names.Length), names)
    {
        foreach (var client in Bench.Clients)
            client.Do(Recipes.Open);
    }

    /// <summary>Signs in the clients of a bench that others have set up.</summary>
    public Residents(Bench bench, params string[] names)
    {
        Bench = bench;
        var server = Bench.Backend;
        for (var i = 0; i < names.Length; i++)
        {
            var (client, name) = (Bench[i], names[i]);
            client.Do(() =>
                BackendLifeline.Begin(
                    ZenkEnvironment.Production,
                    new ZenkSettings
                    {
                        GameId = "vashmere",
                        Key = server.Settings.Key,
                        Iv = server.Settings.Iv,
                        Port = Bench.Line.Port,
                    }
                )
            );
            SignIn(i);
            Await(i, () => ZenkPlayerService.Instance!.SetName(name));
        }
    }

    /// <summary>Also those who have been away for so long that the backend has forgotten them.</summary>
    public void SignIn(int i)
    {
        if (Bench[i].Do(() => ZenkPlayerApi.Instance.IsAuthenticated))
            Await(i, () => ZenkPlayerApi.Instance.LogoutAsync());
        using var account = AccountKey.Load(Path.Combine(Bench[i].App.DataFolder, "account.pem"));
        var code = account.CreateAuthCode(Backend.Settings.Key, Backend.Settings.Iv, Bench.Clock.GetUtcNow());
        Await(i, () => ZenkPlayerApi.Instance.SignInAsync(new GoogleCredential(code), new DeviceInfo { DeviceId = $"device {i}" }));
    }

    public Bench Bench { get; }

    public BackendServer Backend => Bench.Backend;

    public Client this[int i] => Bench[i];

    public string IdOf(int i) => Bench[i].Do(() => ZenkPlayerService.Instance!.Player!.Id);

    public void Until(Func<bool> isTrue, double seconds = 20) => Bench.Until(isTrue, seconds);

    /// <summary>Calls something in a client and lets the time pass until it has ended.</summary>
    public void Await(int i, Func<Task> call)
    {
        var task = Bench[i].Do(call);
        Until(() => task.IsCompleted, 60);
        task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Await(int, Func{Task})"/>
    public T Await<T>(int i, Func<Task<T>> call)
    {
        var task = Bench[i].Do(call);
        Until(() => task.IsCompleted, 60);
        return task.GetAwaiter().GetResult();
    }

    public void Dispose() => Bench.Dispose();
}
