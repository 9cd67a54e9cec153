using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>
/// Each push of a button, a stick or a key belongs to what lay in front when the player began it, until he lets go. So the press that
/// chooses in a list does nothing to the machine behind it, and who holds the accelerator drives on when a question has been answered.
/// </summary>
internal sealed class PushOwners
{
    /// <summary>Two questions are two different things.</summary>
    internal readonly record struct Owner(KrForeground Place, KrUIWindow? Question)
    {
        public static Owner Now => new(Foreground, KrUIManager.ActiveWindow);

        /// <summary>The push has done its work.</summary>
        public static readonly Owner Nobody = new(KrForeground.Darkness, null);
    }

    private readonly Dictionary<string, Owner> owners = [];
    private Owner front;
    private int seenIn = -1;

    /// <summary>Called before anything uses the input of a frame, which may close what the player meant.</summary>
    public void SeeForeground()
    {
        if (seenIn == Clock.Frame) return;
        seenIn = Clock.Frame;
        front = Owner.Now;
    }

    public void Update(KrCombinedInputBehaviour input)
    {
        SeeForeground();
        foreach (string name in InputData.All)
        {
            bool isPushed = input.GetAxis(name) != 0 || input.GetButton(name) || input.GetButtonUp(name);
            if (!isPushed) owners.Remove(name);
            // Meanwhile the machine may have been put elsewhere, and nobody wants to drive away from there.
            else if (front.Place == KrForeground.Darkness) owners[name] = Owner.Nobody;
            else if (input.GetButtonDown(name)) owners[name] = front;
            else owners.TryAdd(name, front);
        }
    }

    public void Take(string name) => owners[name] = Owner.Nobody;

    public bool IsForForeground(string name) => !owners.TryGetValue(name, out Owner owner) || owner == Owner.Now;
}
