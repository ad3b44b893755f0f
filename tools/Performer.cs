using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Tools;

/// <summary>A player without a match, who presses the keys that he is told to, with any weapon in his hands.</summary>
internal sealed class Performer
{
    private readonly SceneObject _yard;

    public Performer(string weapon)
    {
        _yard = new SceneObject("Yard", typeof(BoxCollider));
        _yard.GetComponent<BoxCollider>()!.Size = new(200, 1, 200);
        _yard.Transform.Position = new(0, -0.5f, 0);
        if (PlayerManager.Instance.PlayerTemplate == null)
            PlayerManager.Instance.Init("Guard", new("Guard", "Harbour"), 0, "Raider", new("Raider", "Dust"), 0);
        Player = PlayerManager.Instance.TakeFromPool("Ct_Harbour", Vector3.Zero, Quaternion.Identity).GetComponent<PlayerController>()!;
        Player.Occlusion.SetVisible(true);
        Player.SetBodyEnabled(true);
        if (weapon != "Knife")
            Player.Weaponry.AddWeapon(Prop.Make(weapon));
    }

    public PlayerController Player { get; }
    public PlayerInput Keys { get; } = new();
    public Vector3 Place => Player.Transform.Position;

    public void Step(float seconds)
    {
        Player.ApplyInput(Keys, seconds);
        Keys.Jump = false;
        Keys.Look = default;
        App.Current.Step(seconds);
    }

    public void Leave()
    {
        EngineObject.DestroyNow(Player.SceneObject);
        EngineObject.DestroyNow(_yard);
    }

    /// <summary>Any weapon, only to be held.</summary>
    private sealed class Prop : WeaponController
    {
        public static Prop Make(string name)
        {
            var path = $"Weapons/{name}/{name}";
            var model = EngineObject.Clone(Assets.Load<SceneObject>(path + "_Parts")!);
            foreach (var renderer in model.GetComponentsInChildren<MeshRenderer>(inactive: true))
                renderer.Material = Assets.Load<Material>(path + "_PBR");
            model.AddComponent<Animator>().Graph = Assets.Load<AnimatorGraph>("Motion/Weapon");
            var prop = model.AddComponent<Prop>();
            var parameters = Json.Read<WeaponParameters>($$"""{"_id":{{(int)Enum.Parse<WeaponId>(name)}}}""")!;
            prop.Setup(parameters, WeaponPlacements.Of(Assets.Load<Hold>(path + "_Hold")!));
            return prop;
        }

        public override WeaponType GetWeaponType() => WeaponType.Gun;

        public override WeaponSnapshot CreateSnapshot() => throw new NotSupportedException("Nobody else sees a prop.");
    }
}
