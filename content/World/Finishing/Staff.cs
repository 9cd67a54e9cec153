namespace Kr.Content.World.Finishing;

/// <summary>People in houses that stand in the world for good. They belong to the house, and keep still.</summary>
internal static class Staff
{
    /// <param name="place">Draws people, and nothing else.</param>
    public static void Put(Form f, Action<Form> place)
    {
        if (f.Coarse) return;
        var people = new Form();
        place(people);
        Copy(people, f);
    }

    /// <param name="place">Draws people with what they hold, such as instruments.</param>
    public static void PutWithThings(Form f, Action<Form> place)
    {
        if (f.Coarse) return;
        var both = new Form();
        place(both);
        f.Copy(both);
        Copy(both, f);
    }

    private static void Copy(Form people, Form f)
    {
        foreach (Form group in people.Groups.Values)
        {
            foreach (ref Vertex vertex in group.AllVertices) vertex.Step = default;
            f.Copy(group);
        }
    }
}
