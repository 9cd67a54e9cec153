/*
 * Turns a ModelAsset into a tree of scene objects and then moves its linked parts in each late
 * frame. Create makes the parts in the order of the model's nodes, gives them their renderers,
 * lamps and belts, and adds the rig last, with the finished array. Rows of the model name parts by
 * their index in that array, so its order must stay that of the nodes. OnLateFrame reads where
 * parts are now and sets only the local poses of those that follow them.
 */
namespace Kr.Content.Modelling;

/// <summary>
/// Sits on the root of a model's tree: finds its parts by name, and keeps rams, links and ropes in step with the parts they hold.
/// </summary>
public sealed class ModelRig : Component, ILateFrameHook
{
    private const float FarDistance = 50;

    /// <summary>
    /// The part at index i was made from Model.Nodes[i]. Lamps hang in the tree but are not in
    /// here, so Find does not see them.
    /// </summary>
    private SceneObject[] parts = [];

    public ModelAsset Model { get; private set; } = null!;

    public IReadOnlyList<SceneObject> Parts => parts;

    /// <summary>The part of this name; wrong names are mistakes in the content.</summary>
    public SceneObject this[string name]
    {
        get
        {
            SceneObject? part = Find(name);
            return part ? part : throw new ArgumentException($"{Model.Name} has no part {name}.");
        }
    }

    /// <summary>All marks of this name with their parts.</summary>
    public IEnumerable<(SceneObject Part, Mark Mark)> MarksOf(string name) =>
        from row in Model.Marks
        where row.Mark.Name == name
        select (parts[row.Part], row.Mark);

    /// <summary>The places of this name that are marked on one part.</summary>
    public IEnumerable<Mark> MarksOn(SceneObject part, string name) =>
        from place in MarksOf(name)
        where place.Part == part
        select place.Mark;

    /// <summary>
    /// If several parts share a name, the first in the order of the nodes is found.
    /// </summary>
    public SceneObject? Find(string name) => Array.Find(parts, p => p.Name == name);

    internal static SceneObject Create(ModelAsset model, SceneObject? parent)
    {
        var root = new SceneObject(model.Name, parent);
        var parts = new SceneObject[model.Nodes.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            ModelAsset.Node node = model.Nodes[i];
            // The parent is taken from the array being filled, so it must come earlier among the
            // nodes than its children.
            SceneObject part = parts[i] = new SceneObject(node.Name, node.Parent < 0 ? root : parts[node.Parent]);
            part.Transform.SetLocalPose(node.Position, node.Rotation);
            if (node.Length != 1) part.Transform.LocalScale = new(1, 1, node.Length);
            Show(part, model, node.Form);
            if (node.Hidden) part.SetActive(false);
        }
        foreach (ModelAsset.LampRow lamp in model.Lamps)
            new SceneObject($"{lamp.Kind}Lamp", parts[lamp.Part]).Transform.SetLocalPose(lamp.At, Turn.Look(lamp.Towards));
        foreach (ModelAsset.BeltRow belt in model.Belts)
            parts[belt.Part].Add<BeltRun>(b => b.Set(belt.Pitch, [.. belt.Wheels.Select(w => (parts[w.Part].Transform, w.Radius))]));
        DrawTogether(root, model, parts);
        root.Add<ModelRig>(rig =>
        {
            rig.Model = model;
            rig.parts = parts;
        });
        return root;
    }

    private static void DrawTogether(SceneObject root, ModelAsset model, SceneObject[] parts)
    {
        if (model.Whole.Near.Vertices.Length == 0) return;
        // Each joined part must have got its renderer from Show, which gives none to an empty
        // mesh; so this comes after the loop in Create.
        MeshRenderer[] joined = [.. parts.Where((_, i) => model.IsJoined(model.Nodes[i])).Select(part => part.Get<MeshRenderer>()!)];
        root.Add<PartedMesh>(whole =>
        {
            whole.Material = Models.PartsMaterial;
            whole.FarDistance = FarDistance;
            whole.Set(joined, model.Whole.Near, model.Whole.Far);
        });
    }

    private static void Show(SceneObject part, ModelAsset model, int form)
    {
        var (near, far) = model.Forms[form];
        // A part without a mesh stays in the tree as a bare joint that others hang on or aim at.
        if (near.Vertices.Length == 0) return;
        part.Add<MeshRenderer>(r =>
        {
            r.Mesh = near;
            r.FarMesh = far;
            r.FarDistance = FarDistance;
            r.Material = near.Tangents.Length > 0 ? Models.BeltMaterial : Models.Material;
            // At this distance a part is three pixels wide.
            r.EndDistance = near.Bounds.Size.Length() * 450;
        });
    }

    /// <summary>
    /// Each row sees what those before it have done: an aim at a part that hangs on a link gets
    /// this frame's place, whereas a link sees an aim's result only in the next.
    /// </summary>
    public void OnLateFrame()
    {
        foreach (ModelAsset.LinkRow link in Model.Links) Follow(link);
        foreach (ModelAsset.AimRow aim in Model.Aims) Follow(aim);
        foreach (ModelAsset.SlideRow slide in Model.Slides) Follow(slide);
    }

    /// <summary>
    /// The joint is worked out in the space of the first part's parent. The second may have another
    /// parent, so the joint goes through world space before that part is turned towards it.
    /// </summary>
    private void Follow(in ModelAsset.LinkRow link)
    {
        Transform one = parts[link.One].Transform, two = parts[link.Two].Transform;
        Vector3 a = one.LocalPosition, b = one.Parent!.ToLocalPoint(two.Position);
        // The game's axes are left-handed: the pin points the other way round.
        Vector3 joint = Link.Joint(a, b, link.First, link.Second, link.Below ? Vector3.UnitX : -Vector3.UnitX);
        one.LocalRotation = Facing(joint - a, Vector3.UnitX);
        two.LocalRotation = Facing(two.Parent!.ToLocalPoint(one.Parent.ToWorldPoint(joint)) - two.LocalPosition, Vector3.UnitX);
    }

    private void Follow(in ModelAsset.AimRow aim)
    {
        Transform part = parts[aim.Part].Transform;
        Vector3 way = part.Parent!.ToLocalPoint(parts[aim.Target].Transform.Position) - part.LocalPosition;
        part.LocalRotation = Facing(way, aim.Pin);
        // The scale along Z becomes the distance itself, so a mesh of length 1 ends at the target.
        if (aim.Stretches) part.LocalScale = new(1, 1, way.Length());
    }

    private void Follow(in ModelAsset.SlideRow slide)
    {
        Transform part = parts[slide.Part].Transform;
        // Measured from the parent, not from the part, so that moving the part does not change the
        // next result.
        float distance = Vector3.Distance(part.Parent!.Position, parts[slide.Target].Transform.Position);
        // With Closed 3 and Share 0.5, a distance of 5 pushes the part out by 1; a distance of 2
        // leaves it at 0.
        part.LocalPosition = new(0, 0, Math.Max(0, distance - slide.Closed) * slide.Share);
    }

    /// <summary>
    /// The cross product is the upward direction, at right angles to the pin, so the part turns
    /// about its pin without rolling. A way that is zero or parallel to the pin gives no such
    /// direction.
    /// </summary>
    private static Quaternion Facing(Vector3 way, Vector3 pin) => Turn.Look(way, Vector3.Cross(way, pin));
}
