namespace Kr.Vegetation;

/// <summary>On the template of a plant. Whoever adds one to the world asks it whether it is set up well.</summary>
[Unused]
public abstract class KrVegetationObject : Component
{
    public Color tint = Color.White;

    /// <param name="error">What is wrong; empty when nothing can be said.</param>
    public abstract bool HasValidSetup(out string error);

    public static bool IsMeshValid(MeshRenderer? renderer) => renderer && renderer.Mesh;

    /// <summary>The plant is as wide as it is high: it may grow, but not be stretched.</summary>
    public bool CheckTransfrom()
    {
        Vector3 scale = Transform.LocalScale;
        return scale.X == scale.Y && scale.Y == scale.Z;
    }

    /// <summary>A part of the plant lies where the plant is.</summary>
    public static bool IsChildTransformValid(Transform? child) => child is not null
        && child.LocalPosition == Vector3.Zero && child.LocalRotation == Quaternion.Identity && child.LocalScale == Vector3.One;
}

[Unused]
public sealed class KrVegetationTreeObject : KrVegetationObject
{
    public override bool HasValidSetup(out string error)
    {
        error = "";
        return true;
    }
}

/// <summary>Bushes come in groups: one by itself is never set up well.</summary>
[Unused]
public sealed class KrVegetationBushObject : KrVegetationObject
{
    public bool ignoreBake;

    public override bool HasValidSetup(out string error)
    {
        error = "";
        return false;
    }
}
