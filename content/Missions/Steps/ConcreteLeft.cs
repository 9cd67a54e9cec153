using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Knows where in the forms concrete is missing. It stays with a place until that is filled, so that nobody is led to and fro.
/// </summary>
internal sealed class ConcreteLeft
{
    /// <summary>Shares of a form's height: so full that the next place has its turn, and so full that nothing is missing.</summary>
    private const float FILLED = 0.5f, FULL = 0.95f;

    /// <summary>Metres that concrete soon runs by itself.</summary>
    private const float RUNS = 1.5f;

    /// <summary>Where concrete is missing, and the share of the height up to which it is.</summary>
    private KrConcreteLogicParent? form;
    private Vector3 place;
    private float share;

    /// <summary>The player has been told to go there.</summary>
    private bool isTold;

    /// <param name="outlet">From where concrete falls.</param>
    /// <param name="isOverForm">It falls into a form.</param>
    /// <returns>Null while it falls well enough.</returns>
    public Vector3? Find(KrMissionCondition task, Vector3 outlet, bool isOverForm)
    {
        bool isMissing = form && form.FillAt(place) < share;
        if (!isMissing || !isTold && !FallsThere())
        {
            form = null;
            if (task is not KrConditionConcrete { Forms: var forms }) return null;
            if (!Choose(forms, outlet, FILLED) && !Choose(forms, outlet, FULL)) return null;
            isTold = !FallsThere();
        }
        return isTold ? place : null;

        bool FallsThere() => isOverForm && KrUtil.Distance2d(place, outlet) <= RUNS;
    }

    private bool Choose(IReadOnlyList<KrConcreteLogicParent> forms, Vector3 outlet, float filled)
    {
        float nearest = float.MaxValue;
        foreach (KrConcreteLogicParent next in forms)
        {
            if (next.FindGap(outlet, filled) is not { } gap || KrUtil.Distance2d(gap, outlet) is var away && away >= nearest) continue;
            nearest = away;
            form = next;
            place = gap;
            share = filled;
        }
        return nearest < float.MaxValue;
    }
}
