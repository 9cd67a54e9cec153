using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

/// <summary>
/// Each push of a button, a stick or a key belongs to what lay in front when the player began it, until he lets go. So the press that
/// chooses in a list does nothing to the machine behind it, and whoever holds the accelerator drives on when a question has been answered.
/// </summary>
internal sealed class PushOwners
{
    /// <summary>Two questions are two different things.</summary>
    internal readonly record struct Owner(KrForeground Place, KrUIWindow? Question)
    {
        public static Owner Now => new(Foreground, KrUIManager.ActiveWindow);

        /// <summary>The push has done its work.</summary>
        public static readonly Owner Nobody = new(KrForeground.Darkness, null);

        public static readonly Owner Driver = new(KrForeground.World, null);
    }

    private static readonly string[] drivingAxes =
        [InputData.AXIS_THROTTLE, InputData.AXIS_STEER, InputData.AXIS_TRACK_LEFT, InputData.AXIS_TRACK_RIGHT];

    private readonly Dictionary<string, Owner> owners = [];
    private Owner front;
    private int seenIn = -1;
    private bool isDark;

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
        TakeAllInDarkness();
        foreach (string name in InputData.All)
        {
            bool isPushed = input.GetAxis(name) != 0 || input.GetButton(name) || input.GetButtonUp(name);
            if (!isPushed) owners.Remove(name);
            else if (input.GetButtonDown(name)) owners[name] = OwnerOf(name);
            else owners.TryAdd(name, OwnerOf(name));
        }
    }

    /// <summary>
    /// Meanwhile the machine may be put elsewhere, and whoever held the accelerator doesn't want to drive away from there.
    /// </summary>
    private void TakeAllInDarkness()
    {
        bool getsDark = front.Place == KrForeground.Darkness && !isDark;
        isDark = front.Place == KrForeground.Darkness;
        if (!getsDark) return;
        foreach (string name in InputData.All) if (owners.ContainsKey(name)) Take(name);
    }

    /// <summary>Whoever pulls the accelerator before the world is back wants to drive as soon as it is.</summary>
    private Owner OwnerOf(string name) => !isDark ? front : drivingAxes.Contains(name) ? Owner.Driver : Owner.Nobody;

    public void Take(string name) => owners[name] = Owner.Nobody;

    public bool IsForForeground(string name) => !owners.TryGetValue(name, out Owner owner) || owner == Owner.Now;
}
