using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>
/// What physics knows of one object: its live body, colliders and report receivers, and whether the game changed something.
/// </summary>
internal sealed class PhysicsNode(SceneObject target) : IObjectListener
{
    /// <summary>Objects with a live receiver of reports.</summary>
    public static readonly List<PhysicsNode> Listening = [];

    private static readonly List<IPhysicsReport> toldNow = [];

    private readonly List<IPhysicsReport> receivers = [];
    private bool isWaiting;

    public SceneObject Object => target;

    public readonly List<Collider> Colliders = [];

    public Body? Body { get; set; }

    public bool WantsCollisions { get; private set; }

    public bool WantsStay { get; private set; }

    public bool WantsTriggers { get; private set; }

    public static PhysicsNode Of(SceneObject target)
    {
        if (target.Transform.Listener is PhysicsNode node) return node;
        target.Transform.Listener = node = new PhysicsNode(target);
        return node;
    }

    public static PhysicsNode? Find(SceneObject target) => target.Transform.Listener as PhysicsNode;

    public void OnPoseChanged()
    {
        if (!Physics.IsShowingPoses) Changed();
        else if (Body) Body.WasCarried = true;
    }

    public void OnLayerChanged()
    {
        foreach (Collider collider in Colliders) collider.ForgetContacts();
    }

    /// <summary>Has the solver's picture of this object renewed before it is next used.</summary>
    public void Changed()
    {
        if (isWaiting) return;
        isWaiting = true;
        Physics.Changes.Add(this);
    }

    public void Renew()
    {
        isWaiting = false;
        if (Body) Body.TakePose();
        for (int i = 0; i < Colliders.Count; i++) Colliders[i].Renew();
    }

    /// <summary>Colliders below a body that has come or gone look for their nearest body anew.</summary>
    public static void RenewCollidersBelow(SceneObject target)
    {
        Find(target)?.Changed();
        foreach (SceneObject child in target.Children) RenewCollidersBelow(child);
    }

    /// <summary>The nearest live body on the object or above it.</summary>
    public static Body? BodyAbove(SceneObject target)
    {
        for (SceneObject? o = target; o; o = o.Parent)
        {
            Body? body = Find(o)?.Body;
            if (body) return body;
        }
        return null;
    }

    public void Add(IPhysicsReport receiver)
    {
        receivers.Add(receiver);
        if (receivers.Count == 1) Listening.Add(this);
        CountWishes();
    }

    public void Remove(IPhysicsReport receiver)
    {
        receivers.Remove(receiver);
        if (receivers.Count == 0) Listening.Remove(this);
        CountWishes();
    }

    private void CountWishes()
    {
        WantsStay = receivers.Exists(static r => r is ICollisionStay);
        WantsCollisions = WantsStay || receivers.Exists(static r => r is ICollisionEnter or ICollisionExit);
        WantsTriggers = receivers.Exists(static r => r is ITriggerEnter or ITriggerStay or ITriggerExit);
    }

    /// <summary>Who is told of what happens to a collider. They may come and go while they are told.</summary>
    public static Span<IPhysicsReport> ReceiversOf(Collider collider, Body? body)
    {
        toldNow.Clear();
        toldNow.AddRange(collider.Node.receivers);
        if (body && !ReferenceEquals(body.Object, collider.Object)) toldNow.AddRange(Of(body.Object).receivers);
        return CollectionsMarshal.AsSpan(toldNow);
    }
}
