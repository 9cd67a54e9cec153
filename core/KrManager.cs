/*
 * Keeps a separate instance and flag for each manager class, because static members of a generic
 * type exist once per type argument. OnCreate claims the instance and holds back dispatch for all
 * managers. Setup then runs Init before SetInitialValues and marks the class as ready.
 */
using System.Collections;

namespace Kr;

/// <summary>Gives each manager class its one instance and its set-up.</summary>
public abstract class KrManager<T> : KrManagerBase where T : KrManager<T>
{
    public static T Instance { get; private set; } = null!;

    /// <summary>The class has finished its set-up.</summary>
    public static bool isInitialized { get; private set; }

    protected sealed override void OnCreate()
    {
        if (Instance && Instance != this)
            Log.Error($"Instance of Manager {typeof(T).FullName} already set. This should not happen", Instance.Object);
        Instance = (T)this;
        instanceInitialized = isInitialized = false;
        AwaitStartUp();
    }

    public sealed override IEnumerator Setup()
    {
        if (isInitialized) yield break;
        Routine init = StartRoutine(Init());
        yield return init;
        Routine reset = StartRoutine(SetInitialValues());
        yield return reset;
        // A failure does not stop the start: it is only remembered here, and the flags below are
        // set all the same.
        hasFailed = init.HasFailed || reset.HasFailed;
        KrMemoryManager.CleanGarbageWithLimit();
        instanceInitialized = isInitialized = true;
    }
}
