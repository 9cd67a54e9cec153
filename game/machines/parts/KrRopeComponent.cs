namespace Kr.MachineSystem;

/// <summary>
/// Shows a rope from its own place down to a target, such as a hook. It has no weight of its own: whatever moves the target moves its end.
/// </summary>
public sealed class KrRopeComponent : KrMachineComponent
{
    private const int VerticesOfSide = 6;

    /// <summary>Half the width of a far rope on the screen, in pixels: thinner, it would vanish.</summary>
    private const float LeastPixels = 0.8f;

    /// <summary>Metres by which the eye moves before the rope is made anew for it.</summary>
    private const float EyeMoves = 1;

    /// <summary>The rope follows its target; otherwise it keeps the shape that it had at the set-up.</summary>
    public bool updateMesh = true;

    public bool isActive_Override = true;

    public Transform target = null!;
    public Material? ropeMaterial;
    public Color32 ropeColor = Color.White;

    /// <summary>Metres from the rope's middle to its surface.</summary>
    public float ropeThickness = 0.03f;

    public int ropeSides = 5;

    private readonly Mesh ropeMesh = new("Rope");
    private MeshRenderer? rope;
    private Vector3 shownEnd;
    private Quaternion shownRotation;
    private Vector3 shownFrom;

    public override void InitComponent()
    {
        if (!ropeMaterial) Log.Error("Rope material can't be null.", Object);
        int count = ropeSides * VerticesOfSide;
        ropeMesh.Vertices = new Vector3[count];
        ropeMesh.Normals = new Vector3[count];
        ropeMesh.Uv = new Vector2[count];
        ropeMesh.Colors = [.. Enumerable.Repeat(ropeColor, count)];
        ropeMesh.Indices = [.. Enumerable.Range(0, count)];
        // A renderer of its own is drawn also while the machine stands still or the game is paused.
        if (!rope) rope = new SceneObject("Rope", Object) { Layer = Object.Layer }.Add<MeshRenderer>(r =>
        {
            r.Mesh = ropeMesh;
            r.Material = ropeMaterial;
        });
        BuildMesh();
    }

    public override void LateUpdateComponent() => UpdateMesh();

    public override void ResetComponent(ResetObjectType setType) => UpdateMesh();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => UpdateMesh();

    public override void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) => UpdateMesh();

    public void UpdateMesh()
    {
        if (rope) rope.Enabled = isActive_Override;
        if (updateMesh && (shownEnd != Transform.ToLocalPoint(target.Position) || shownRotation != Transform.Rotation
            || !KrUtil.InRadius(shownFrom, KrCameraManager.CameraPositionBuffered, EyeMoves))) BuildMesh();
    }

    /// <summary>A tube whose section lies level, whichever way it leads.</summary>
    private void BuildMesh()
    {
        shownEnd = Transform.ToLocalPoint(target.Position);
        shownRotation = Transform.Rotation;
        shownFrom = KrCameraManager.CameraPositionBuffered;
        float upper = RadiusAt(Transform.Position), lower = RadiusAt(target.Position);
        Quaternion toLocal = Quaternion.Inverse(shownRotation);
        for (int side = 0; side < ropeSides; side++)
        {
            int at = side * VerticesOfSide;
            SetVertex(at, side, 0);
            SetVertex(at + 1, side, 1);
            SetVertex(at + 2, side + 1, 0);
            SetVertex(at + 3, side + 1, 0);
            SetVertex(at + 4, side, 1);
            SetVertex(at + 5, side + 1, 1);
        }
        ropeMesh.RecalculateBounds();
        ropeMesh.Changed();

        void SetVertex(int index, int edge, int end)
        {
            (float sin, float cos) = MathF.SinCos(edge * MathF.Tau / ropeSides);
            Vector3 outwards = Vector3.Transform(new(cos, 0, sin), toLocal);
            ropeMesh.Vertices[index] = outwards * (end == 0 ? upper : lower) + shownEnd * end;
            ropeMesh.Normals[index] = outwards;
            ropeMesh.Uv[index] = new((float)edge / ropeSides, 1 - end);
        }
    }

    private float RadiusAt(Vector3 end)
    {
        const float Upright = 1.15f; // metres that the picture shows at a distance of one
        const float Farthest = 40; // a machine that is brought to the player would keep the rope that could be seen from there
        if (!KrCameraManager.CurrentCamera) return ropeThickness;
        float away = MathF.Min(Vector3.Distance(end, shownFrom), Farthest);
        return MathF.Max(ropeThickness, away * LeastPixels * Upright / Display.Height);
    }
}
