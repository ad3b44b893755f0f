using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Core;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>A flat yard with one player in it, who does what the test presses, at any frame rate.</summary>
internal sealed class Yard : IDisposable
{
    private readonly Client _client = new();
    private readonly float _frame;

    /// <param name="weapons">besides the knife, all that he can be given</param>
    public Yard(int fps = 60, string? level = null, params WeaponId[] weapons)
    {
        _frame = 1f / fps;
        Recipes.Open();
        Quality.MaxLod = 3;
        if (level == null)
            Put(new(0, -0.5f, 0), new(200, 1, 200));
        else
        {
            SettingsManager.EnsureCreated();
            Scenes.Load(level, additive: false);
            _client.Step(2);
        }
        WeaponManager.Instance.Init(WeaponResources.LoadParametersOfIds([WeaponId.Knife, .. weapons]), [], 0);
        var manager = PlayerManager.Instance;
        manager.Init("Guard", new("Guard", "Harbour"), 0, "Raider", new("Raider", "Dust"), 0);
        Player = manager.TakeFromPool("Ct_Harbour", Vector3.Zero, Quaternion.Identity).GetComponent<PlayerController>()!;
        Go(0.5f);
    }

    public PlayerController Player { get; }
    public PlayerInput Keys { get; } = new();
    public Vector3 Position => Player.Transform.Position;
    public MovementStateId State => Player.Movement.CurrentStateId();

    /// <summary>Of what he sees, in the world.</summary>
    public float EyeHeight => Player.MainCameraHolder.Position.Y;

    /// <summary>When the feet came to what they do now.</summary>
    public float StateSince => Player.Movement.GetSnapshot().StateStartTime;
    public float Time => Player.LocalTime;

    /// <summary>Announces an error line.</summary>
    public void Expect(string text) => _client.Expect(text);

    public void Put(Vector3 center, Vector3 size)
    {
        var box = new SceneObject("Box", typeof(BoxCollider));
        box.Transform.Position = center;
        box.GetComponent<BoxCollider>()!.Size = size;
    }

    public void Place(Vector3 position, float yaw)
    {
        Player.Transform.Position = position;
        Player.Transform.EulerAngles = new(0, yaw, 0);
        Player.Aim.OnTeamAssigned(Team.Ct);
        Player.Movement.OnTeamAssigned(Team.Ct);
    }

    /// <summary>Turns the eyes to the right, with the next frame.</summary>
    public void Look(float yaw) => Keys.Look = new(0, yaw);

    public void Frame()
    {
        Player.ApplyInput(Keys, _frame);
        Keys.Jump = false;
        Keys.Look = Vector2.Zero;
        _client.App.Step(_frame);
    }

    public void Go(float seconds)
    {
        for (var end = Time + seconds - _frame / 2; Time < end; )
            Frame();
    }

    /// <summary>Seconds until something is so.</summary>
    public float Until(Func<bool> isSo)
    {
        var start = Time;
        while (!isSo())
        {
            Frame();
            Assert.True(Time < start + 5, "It never happens.");
        }
        return Time - start;
    }

    public void Dispose() => _client.Dispose();
}
