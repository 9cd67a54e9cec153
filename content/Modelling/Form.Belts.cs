namespace Kr.Content.Modelling;

public sealed partial class Form
{
    /// <summary>
    /// Lays a copy of the link at each place, its y axis outwards, and gives every vertex the step that takes it to the next place:
    /// so one mesh runs round by a single number.
    /// </summary>
    public Form Lay(Form link, (Vector2 At, Vector2 Along)[] places)
    {
        for (int i = 0; i < places.Length; i++)
        {
            (Vector2 At, Vector2 Along) here = places[i];
            (Vector2 At, Vector2 Along) next = places[(i + 1) % places.Length];
            Matrix4x4.Invert(OnBelt(here) * frame, out Matrix4x4 back);
            Matrix4x4 ahead = back * OnBelt(next) * frame;
            float turn = MathF.IEEERemainder(MathF.Atan2(next.Along.Y, next.Along.X) - MathF.Atan2(here.Along.Y, here.Along.X), MathF.Tau);
            int first = Vertices.Count;
            Within(OnBelt(here), () => Copy(link));
            foreach (ref Vertex vertex in AllVertices[first..])
                vertex.Step = new(Vector3.Transform(vertex.Position, ahead) - vertex.Position, turn);
        }
        return this;
    }

    private static Matrix4x4 OnBelt((Vector2 At, Vector2 Along) place)
    {
        var (at, along) = place;
        return new(-along.X, -along.Y, 0, 0, along.Y, -along.X, 0, 0, 0, 0, 1, 0, at.X, at.Y, 0, 1);
    }
}
