namespace Kr.Content.Modelling;

/// <summary>People are kept apart from what stands still: they move, and come and go in groups.</summary>
public sealed partial class Form
{
    private readonly SortedList<int, Form> groups = [];

    /// <summary>By the number of the group. The steps of their vertices lead to another pose and back.</summary>
    public IReadOnlyDictionary<int, Form> Groups => groups;

    /// <summary>Copies a model into a group, at the present frame and in its present pose.</summary>
    /// <param name="move">Gives the model the other pose.</param>
    public Form Enliven(int group, Model model, Action move)
    {
        if (!groups.TryGetValue(group, out Form? people)) groups[group] = people = new Form(Coarse);
        int first = people.Vertices.Count;
        foreach (Part part in model.Parts) people.Within(part.Frame * frame, () => people.Copy(part.Form));
        Span<Vertex> bodies = people.AllVertices[first..];
        SoftSkin.Lay(model, frame, bodies);
        Vertex[] moved = bodies.ToArray();
        move();
        SoftSkin.Lay(model, frame, moved);
        for (int i = 0; i < moved.Length; i++) bodies[i].Step = new(moved[i].Position - bodies[i].Position, 0);
        return this;
    }

    /// <summary>A flat piece with so many corners, counter-clockwise as seen from its front; none points inwards by much.</summary>
    public Form Patch(params Point[] rim)
    {
        Vector3 normal = Vector3.Zero;
        for (int i = 0; i < rim.Length; i++) normal += Vector3.Cross(V(rim[i]), V(rim[(i + 1) % rim.Length]));
        int first = Vertices.Count;
        foreach (Point corner in rim) Add(V(corner), Vector3.Normalize(normal));
        for (int i = 1; i < rim.Length - 1; i++) Triangle(first, first + i, first + i + 1);
        return this;
    }

    /// <summary>Degrees to the left by which a place lies off the direction in which the present frame looks: along +z.</summary>
    internal double TurnTowards(Vector3 place)
    {
        Matrix4x4.Invert(frame, out Matrix4x4 back);
        Vector3 there = Vector3.Transform(place, back);
        return double.RadiansToDegrees(Math.Atan2(there.X, there.Z));
    }
}
