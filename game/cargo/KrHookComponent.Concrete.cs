/*
 * Lends a cargo's concrete components to the machine while the cargo hangs on the hook, and takes
 * them back afterwards. JoinComponents runs when cargo is connected and fills connectComponents,
 * which PartComponents later uses to know what to disconnect.
 */
namespace Kr.MachineSystem;

// A concrete bucket becomes part of the crane that carries it, so that the crane's driver can pour.
public partial class KrHookComponent
{
    private readonly List<KrMachineComponent> connectComponents = [];
    private FixedJoint? gathererJoint;

    private void JoinComponents(KrCargoObject cargo)
    {
        connectComponents.Clear();
        if (cargo.ConcreteGathererComponent is { } gatherer)
        {
            gatherer.Object.SetActive(true);
            if (gatherer.Get<Body>() is { } body)
            {
                gathererJoint = gatherer.Object.Add<FixedJoint>(joint => joint.ConnectedBody = cargo.Body);
                // Physics moves the body from now on, so that it follows the load through the
                // joint.
                body.IsKinematic = false;
            }
            connectComponents.Add(gatherer);
        }
        if (cargo.ConcretePouringComponent is { } pouring)
        {
            pouring.Object.SetActive(true);
            connectComponents.Add(pouring);
        }
        if (cargo.FillPlaneComponent is { } plane) connectComponents.Add(plane);
        if (connectComponents.Count > 0) machine.ConnectComponents([.. connectComponents], null, Vector3.Zero, Quaternion.Identity);
    }

    private void PartComponents(KrCargoObject cargo)
    {
        // A joint is made just where the gatherer is also listed, so an empty list means there is
        // none to remove.
        if (connectComponents.Count == 0) return;
        if (gathererJoint)
        {
            // The body is reached through the joint, so this has to precede Destroy.
            gathererJoint.Get<Body>()!.IsKinematic = true;
            gathererJoint.Destroy();
        }
        gathererJoint = null;
        // Where the pouring component sits on the cargo's own object, switching that off would
        // make the whole load vanish.
        if (cargo.ConcretePouringComponent is { } pouring && pouring.Object != cargo.Object) pouring.Object.SetActive(false);
        machine.DisconnectComponents(connectComponents);
        connectComponents.Clear();
    }
}
