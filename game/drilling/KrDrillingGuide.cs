using System.Diagnostics.CodeAnalysis;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Finds the next pipe for a drilling rig and marks the way to it on the ground.</summary>
internal static class KrDrillingGuide
{
    private const float Near = 10; // metres within which the mark changes its colour
    private const float Far = 40; // metres within which there is one
    private const float Lowest = 100; // metres down to which the ground is looked for

    /// <summary>Metres over the ground, so that rough ground doesn't hide it.</summary>
    private const float Floats = 0.12f;

    private static readonly ShaderValue tint = "_TintColor", nearness = "_Value";
    private static readonly ShaderValues green = Painted(KrUIHelper.COLOR_GREEN), yellow = Painted(KrUIHelper.COLOR_YELLOW);
    private static readonly Color clear = new(0.2f, 0.8f, 0, 0), pointing = new(0, 0, 0, 1);

    public static int SolidLayers =>
        KrLayerManager.SolidObjects & ~KrLayerManager.Mask(KrLayer.GroundManipulator) | KrLayerManager.Mask(KrLayer.CargoTrigger);

    public static KrCargoManager.CargoRef? FindNearest(Vector3 place) =>
        KrCargoManager.Instance is { } cargo && cargo ? cargo.NearestCargoToPosition(place) : null;

    /// <summary>The piece has been set up for the rig, and nobody holds it.</summary>
    public static bool IsStanding([NotNullWhen(true)] KrCargoManager.CargoRef? piece) => piece is { IsInPlace: true, IsFree: true };

    /// <param name="from">The point that is to come over the pipe.</param>
    /// <param name="close">Metres within which it is there.</param>
    /// <param name="caught">The pipe that can be taken now, if any.</param>
    /// <param name="pointer">The material of the mark that points to the pipe.</param>
    public static void Draw(Vector3 from, int solid, float close, KrCargoObject? caught, Material? pointer)
    {
        KrCargoManager.CargoRef? pipe = FindNearest(from);
        if (!IsStanding(pipe) || !pipe.IsDrillingCargo || !pointer) return;
        if (!Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, Lowest, solid)) return;
        Vector3 goal = pipe.IndicatorPosition;
        float away = KrUtil.Distance2d(from, goal);
        Matrix4x4 look = Matrix4x4.CreateFromQuaternion(Turn.Look((goal - hit.Point) with { Y = 0 }));
        look.Translation = hit.Point;
        if (away < close || caught && pipe.obj == caught)
        {
            pointer.Values.Set(tint, clear);
            Show(KrCargoManager.hookIndicatorMeshClear, Matrix4x4.CreateTranslation(hit.Point), pointer, null);
            ShowPlate(look, green);
            return;
        }
        if (away < Near) ShowPlate(look, yellow);
        if (away >= Far) return;
        pointer.Values.Set(tint, pointing);
        pointer.Values.Set(nearness, KrMath.CovertValueRange(away, 0, Near, 0, 1));
        Show(KrCargoManager.hookIndicatorMeshDirection, look, pointer, null);
    }

    /// <summary>One of those that show a way on the ground.</summary>
    public static void ShowPlate(Matrix4x4 at) => ShowPlate(at, yellow);

    private static void ShowPlate(Matrix4x4 at, ShaderValues color)
    {
        at.Translation += new Vector3(0, Floats, 0);
        Show(KrCargoManager.drillingIndicatorAdditionalMesh, at, KrCargoManager.indicatorMaterialTint, color);
    }

    private static void Show(Mesh? mesh, Matrix4x4 at, Material? material, ShaderValues? color)
    {
        if (mesh && material) Kr.Engine.Draw.Mesh(mesh, at, material, values: color, shadows: ShadowCasting.Off);
    }

    private static ShaderValues Painted(Color32 color)
    {
        var values = new ShaderValues();
        Color bright = color;
        values.Set("_Color", new Vector4(bright.R, bright.G, bright.B, 0.75f));
        values.Set(tint, bright);
        return values;
    }
}
