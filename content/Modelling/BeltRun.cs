namespace Kr.Content.Modelling;

/// <summary>Runs a track or conveyor belt round, and turns its wheels with it.</summary>
public sealed class BeltRun : Component, IKrTread
{
    private static readonly ShaderValue steps = "_VertexDeformationAmount";

    private (Transform Wheel, float Radius)[] wheels = [];
    private float pitch = 1, travel;

    internal void Set(float metresBetweenLinks, (Transform, float)[] driven)
    {
        pitch = metresBetweenLinks;
        wheels = driven;
    }

    /// <summary>Metres the belt has run; forwards makes its lower side go backwards.</summary>
    public float Travel
    {
        get => travel;
        set
        {
            if (travel == value) return;
            travel = value;
            if (Get<MeshRenderer>() is { } renderer) (renderer.Values ??= new ShaderValues()).Set(steps, travel / pitch % 1);
            foreach (var (wheel, radius) in wheels) wheel.LocalRotation = Turn.Euler(travel / radius * (180 / MathF.PI), 0, 0);
        }
    }
}
