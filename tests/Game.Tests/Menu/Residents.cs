using Korvanth.Vashmere.Main;
using Korvanth.Workshop;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Complete clients with screens, whose players are signed in at the same backend. A step updates all of them.</summary>
internal sealed class Residents : IDisposable
{
    /// <param name="names">The names of the players. Each has their own client.</param>
    public Residents(params string[] names)
        : this(new Bench(names.Length), names)
    {
        foreach (var client in Bench.Clients)
            client.Do(Recipes.Open);
    }

    /// <summary>Signs in the clients of an existing bench.</summary>
    public Residents(Bench bench, params string[] names)
    {
        Bench = bench;
        for (var i = 0; i < names.Length; i++)
        {
            var name = names[i];
            Begin(i);
            Await(i, () => ZenkPlayerService.Instance!.SetName(name));
        }
    }

    /// <summary>Connects a client that has just started, and signs its player in.</summary>
    public void Begin(int i)
    {
        var server = Bench.Backend;
        Bench[i]
            .Do(() =>
                BackendLifeline.Begin(
                    ZenkEnvironment.Production,
                    new ZenkSettings
                    {
                        GameId = "vashmere",
                        Key = server.Settings.Key,
                        Iv = server.Settings.Iv,
                        ServerKey = server.Identity.PublicKey,
                        Port = Bench.Line.Port,
                    }
                )
            );
        SignIn(i);
    }

    /// <summary>Signs a player in. This also works if their last session has expired.</summary>
    public void SignIn(int i)
    {
        if (Bench[i].Do(() => ZenkPlayerApi.Instance.IsAuthenticated))
            Await(i, () => ZenkPlayerApi.Instance.LogoutAsync());
        using var account = AccountKey.Load(Path.Combine(Bench[i].App.DataFolder, "account.pem"));
        var code = account.CreateAuthCode(Backend.Identity.PublicKey, Bench.Clock.GetUtcNow());
        Await(i, () => ZenkPlayerApi.Instance.SignInAsync(new GoogleCredential(code), new DeviceInfo { DeviceId = $"device {i}" }));
    }

    public Bench Bench { get; }

    public BackendServer Backend => Bench.Backend;

    public Client this[int i] => Bench[i];

    public string IdOf(int i) => Bench[i].Do(() => ZenkPlayerService.Instance!.Player!.Id);

    public void Until(Func<bool> isTrue, double seconds = 20) => Bench.Until(isTrue, seconds);

    /// <summary>Runs a call in a client, and waits until it has ended.</summary>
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
