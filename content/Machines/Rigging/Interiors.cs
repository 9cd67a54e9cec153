using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Cockpits: a steering wheel and levers that follow the player's input, and dials.</summary>
internal static class Interiors
{
    private const string Wheel = "SteeringWheel";

    /// <summary>Where the dials stand, from the floor below the driver's hips.</summary>
    private static readonly Vector3 dials = new(0.35f, 0.88f, 0.5f);

    /// <summary>Gives a driver's seat its cockpit; a second view out of the same cab shares it.</summary>
    public static void AddInterior(this Rigging rig, string driver, Vector3 eyes)
    {
        SceneObject cab = rig[driver].Parent!;
        if (cab.GetAll<KrMachineInteriorController>().Count > 0) return;
        bool steers = driver == "Driver" && rig.Model.Find(Wheel);
        string[] replaced = [$"{driver}LeverLeft", $"{driver}LeverRight", .. steers ? [Wheel] : Array.Empty<string>()];
        string machine = rig.Root.Name, path = $"KrInteriors/{machine}/{driver}";
        if (!Resources.Exists<Template>(path)) Resources.Register(path, () => Build(machine, driver, replaced, eyes));
        cab.Add<KrMachineInteriorController>(interior =>
        {
            interior.machineState = rig.StatesOf(driver);
            interior.interiorPath = path;
            interior.hideObjects = [rig[driver], .. replaced.Select(name => rig[name])];
        });
    }

    private static SceneObject Build(string machine, string driver, string[] replaced, Vector3 eyes)
    {
        var root = new SceneObject("Interior");
        ModelAsset model = Models.Load(machine)!;
        root.Add<LoadedModel>(use => use.Model = machine);
        var parts = new List<KrMachineInteriorComponent>();
        foreach (string name in replaced)
        {
            ModelAsset.Node node = Array.Find(model.Nodes, n => n.Name == name);
            var part = new SceneObject(name, root);
            part.Transform.SetLocalPose(node.Position, node.Rotation);
            part.Add<MeshRenderer>(r =>
            {
                r.Mesh = model.Forms[node.Form].Near;
                r.Material = Models.Material;
                r.Shadows = ShadowCasting.Off;
            });
            parts.Add(name == Wheel
                ? part.Add<KrMachineInteriorSteeringWheel>()
                : part.Add<KrMachineInteriorJoystick>(lever => SetAxes(lever, name.EndsWith("Left", StringComparison.Ordinal))));
        }
        Vector3 floor = Array.Find(model.Nodes, n => n.Name == driver).Position, at = floor + dials;
        SceneObject plate = Models.Create("Dials", root)!;
        plate.Transform.SetLocalPose(at, Turn.Look(Vector3.UnitY, eyes - at));
        parts.Add(AddNeedle<KrMachineInteriorSpeedometer>(plate, -1));
        parts.Add(AddNeedle<KrMachineInteriorRPMGauge>(plate, 1));
        foreach (MeshRenderer part in root.GetAllInChildren<MeshRenderer>()) part.Dirt = 0; // the models think that they lie on the ground
        root.Add<KrMachineInteriorLoader>(loader => loader.interiorComponents = [.. parts]);
        return root;
    }

    private static void SetAxes(KrMachineInteriorJoystick lever, bool isLeft) =>
        (lever.inputAxisHorizontal, lever.inputAxisVertical) = isLeft
            ? (KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL)
            : (KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL);

    private static T AddNeedle<T>(SceneObject plate, int side) where T : KrMachineInteriorComponent, new()
    {
        SceneObject needle = Models.Create("Needle", plate)!;
        needle.Transform.SetLocalPose(new(side * (float)Cockpits.Aside, 0.003f, 0), Turn.Euler(0, -(float)Cockpits.HalfWay, 0));
        return needle.Add<T>();
    }
}
