using Kr.Content.Machines;

namespace Kr.Content.Cargo;

/// <summary>What floats over cargo that a hook can take, and how a piece looks where it would be put down.</summary>
internal static class CargoMarks
{
    /// <summary>The stone stands on its point; the mark's middle is where a hook takes the piece.</summary>
    private const float MiddleOfStone = 0.5f;

    public static void Set()
    {
        KrCargoManager.indicatorMeshDefault = Mark("Cargo for the hook", Color.Hex(0xFFB81C));
        KrCargoManager.indicatorMeshTriggered = Mark("Cargo below the hook", Color.Hex(0x39B54A));
        KrCargoManager.indicatorMaterial = new Material("Unlit", "Ghost") { Blend = Blend.Alpha };
        KrCargoManager.indicatorMaterial.Values.Set("_Color", new Vector4(1, 1, 1, 0.6f));
        KrCargoManager.indicatorMaterialTint = KrCargoManager.indicatorMaterial.Copy();
    }

    private static Mesh Mark(string name, Color color)
    {
        Mesh stone = CouplingMarks.Stone(name, color);
        stone.Vertices = Array.ConvertAll(stone.Vertices, static vertex => vertex - new Vector3(0, MiddleOfStone, 0));
        stone.RecalculateBounds();
        return stone;
    }
}
