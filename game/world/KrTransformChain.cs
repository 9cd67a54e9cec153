namespace Kr;

/// <summary>A part of a machine as a line of points, to tell whether it reaches into an area.</summary>
public sealed class KrTransformChain
{
    public Transform[] transformChain = [];

    /// <summary>Some piece of the line crosses the polygon, seen from above.</summary>
    public bool PolyIntersection2D(Vector3[] poly)
    {
        for (int i = 1; i < transformChain.Length; i++)
            if (KrMath.LinePolyIntersection(transformChain[i - 1].Position, transformChain[i].Position, poly)) return true;
        return false;
    }
}
