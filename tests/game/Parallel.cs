// The engine has one world with one clock, so test classes take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
