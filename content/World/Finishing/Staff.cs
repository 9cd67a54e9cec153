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
        foreach (Form group in people.Groups.Values)
        {
            for (int i = 0; i < group.Vertices.Count; i++) group.Vertices[i] = group.Vertices[i] with { Step = default };
            f.Copy(group);
        }
    }
}
