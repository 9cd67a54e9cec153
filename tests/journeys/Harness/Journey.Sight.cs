using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

// What a player sees of his machine and its tool.
public abstract partial class Journey
{
    /// <summary>The share of a machine's picture that is left by what stands before it.</summary>
    protected float ShareSeen(KrMachine machine) => ShareSeen(machine.Object);

    /// <summary>The same for a part of it, which the machine itself may hide, too.</summary>
    protected float ShareSeen(SceneObject thing)
    {
        const float Land = 100;
        float seen = ShareOfPicture(thing, "seen");
        MeshRenderer[] others = [.. Scenes.FindAll<MeshRenderer>().Where(other => other.Enabled && other.WorldBounds.Size.X < Land
            && !other.Transform.IsChildOf(thing.Transform))];
        ShadowCasting[] shadows = [.. others.Select(static other => other.Shadows)];
        foreach (MeshRenderer other in others)
        {
            other.Enabled = other.Shadows != ShadowCasting.Off;
            other.Shadows = ShadowCasting.ShadowsOnly; // in sunlight, paint would change more of the picture than in their shade
        }
        Pass(0.5f);
        float whole = ShareOfPicture(thing, "alone");
        for (int i = 0; i < others.Length; i++)
        {
            others[i].Enabled = true;
            others[i].Shadows = shadows[i];
        }
        return seen / whole;
    }

    /// <summary>Paints a thing black, and counts how much of the picture changes.</summary>
    protected float ShareOfPicture(SceneObject thing, string name)
    {
        MeshRenderer[] parts = [.. thing.GetAllInChildren<MeshRenderer>()];
        Color[] colors = [.. parts.Select(static part => part.Tint)];
        Shot usual = Picture(name);
        foreach (MeshRenderer part in parts) part.Tint = Color.Black;
        Shot painted = Picture(name + " black");
        for (int i = 0; i < parts.Length; i++) parts[i].Tint = colors[i];
        return usual.Changed(painted, usual.Part(0, 0, 1, 1));
    }
}
