namespace Kr;

/// <summary>Adds to transforms: paths by name, children as an array, and resets.</summary>
public static class TransformExtension
{
    /// <summary>Carries a local pose to the world. The rotation is the point's times the transform's.</summary>
    public static KrPoint TransformPoint(this Transform t, KrPoint point) =>
        new(t.ToWorldPoint(point.position), point.rotation * t.Rotation);

    public static Transform[] GetChilds(this Transform? t)
    {
        var children = new Transform[t?.ChildCount ?? 0];
        for (int i = 0; i < children.Length; i++) children[i] = t!.GetChild(i);
        return children;
    }

    /// <summary>Names from just below the parent down to the transform, such as "Boom/Arm/Bucket"; "./" for the parent itself.</summary>
    [Unused]
    public static string GetTransformHierarchyPath(this Transform? t, Transform? parent = null)
    {
        if (t is null) return "";
        if (t == parent) return "./";
        string path = t.Object.Name;
        for (Transform? up = t.Parent; up is not null && up != parent; up = up.Parent) path = $"{up.Object.Name}/{path}";
        return path;
    }

    public static void SetParentAndReset(this Transform t, Transform? newParent)
    {
        t.SetParent(newParent);
        t.ResetLocal();
    }

    public static void ResetLocal(this Transform t)
    {
        t.LocalScale = Vector3.One;
        t.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    [Unused]
    public static void Reset(this Transform t)
    {
        t.LocalScale = Vector3.One;
        t.SetPose(Vector3.Zero, Quaternion.Identity);
    }

    public static void DestroyChildren(this Transform t, bool immediate = false)
    {
        foreach (Transform child in t.GetChilds())
            if (immediate) child.Object.DestroyNow();
            else child.Object.Destroy();
    }
}
