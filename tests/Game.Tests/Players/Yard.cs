using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>A player on a flat yard. Tests press the keys and choose the frame rate.</summary>
internal sealed class Yard : IDisposable
{
    private readonly Client _client = new();
    private readonly float _frame;

    /// <param name="weapons">What the player can carry besides the knife.</param>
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

    /// <summary>The height of the camera.</summary>
    public float EyeHeight => Player.MainCameraHolder.Position.Y;

    /// <summary>The start time of the current movement state.</summary>
    public float StateSince => Player.Movement.GetSnapshot().StateStartTime;
    public float Time => Player.LocalTime;

    /// <summary>Allows one error line that contains this text.</summary>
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

    /// <summary>Turns the view to the right in the next frame.</summary>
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

    /// <summary>Waits until a condition is true. Returns the elapsed seconds.</summary>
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
