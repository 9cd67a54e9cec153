namespace Kr.MachineSystem;

/// <summary>The outline of a tube or profile, in the plane across it.</summary>
public struct KrShape2d
{
    private const int FewestSamples = 2;

    public Vector3[] vertices, normals;

    /// <summary>For each vertex, how far round the outline it lies, from 0 to 1.</summary>
    public float[] us;

    /// <summary>Pairs of vertices that are joined.</summary>
    public int[] lines;

    /// <summary>Neighbouring edges share their vertices, so that the circle is shaded round.</summary>
    public static KrShape2d SampleCircleWithSoftEdges(int samples, float radius)
    {
        int count = Math.Max(samples, FewestSamples);
        KrShape2d shape = Create(count, count * 2);
        for (int i = 0; i < count; i++)
        {
            shape.vertices[i] = PointOnCircle(i, count, radius);
            shape.normals[i] = shape.vertices[i];
            shape.us[i] = (float)i / count;
            shape.lines[2 * i] = i;
            shape.lines[2 * i + 1] = (i + 1) % count;
        }
        return shape;
    }

    /// <summary>Each edge has vertices of its own, so that it is shaded flat.</summary>
    [Unused]
    public static KrShape2d SampleCircleWithHardEdges(float radius, int samples)
    {
        int count = Math.Max(samples, FewestSamples);
        KrShape2d shape = Create(count * 2, count * 2);
        for (int i = 0; i < count * 2; i++)
        {
            int edge = i / 2;
            shape.vertices[i] = PointOnCircle((edge + i % 2) % count, count, radius);
            shape.normals[i] = PointOnCircle(edge, count, radius);
            shape.us[i] = i / (count * 2f);
            shape.lines[i] = i;
        }
        return shape;
    }

    private static KrShape2d Create(int vertices, int lines) => new()
    {
        vertices = new Vector3[vertices],
        normals = new Vector3[vertices],
        us = new float[vertices],
        lines = new int[lines],
    };

    private static Vector3 PointOnCircle(int index, int count, float radius)
    {
        (float sin, float cos) = MathF.SinCos(index * MathF.Tau / count);
        return new Vector3(cos, sin, 0) * radius;
    }
}
