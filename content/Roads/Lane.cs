namespace Kr.Content.Roads;

/// <summary>A strip of road that is rebuilt.</summary>
/// <param name="Name">The mission knows it by this.</param>
/// <param name="Middle">From the site's middle: to the right, up, and away from the street.</param>
/// <param name="Width">Metres across, and along the way in which the machines drive.</param>
/// <param name="Turn">Degrees; 0 leads away from the street.</param>
internal sealed record Lane(string Name, Vector3 Middle, float Width, float Length, float Turn = 0)
{
    public float Area => Width * Length;

    /// <summary>Its corners in their order, from the site's middle.</summary>
    public List<Vector3> Corners
    {
        get
        {
            Quaternion turn = Engine.Turn.Euler(0, Turn, 0);
            return [.. new Vector3[] { new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1) }
                .Select(corner => Middle + Vector3.Transform(corner * new Vector3(Width / 2, 0, Length / 2), turn))];
        }
    }
}
