/*
 * Calls the fixed step, update and late update hooks of enabled components. Add queues a component
 * that has not started; Start calls its Begin, which comes back through Run to enter it in the
 * list of each hook that its type overrides. The component itself keeps its index in each list, so
 * removal needs no search, but every move within a list must be reported through setSlot.
 */
using Hook = Engine.Scenelet.Hook;

namespace Engine;

/// <summary>The enabled components of a world by the hooks that they override, in the order of their enabling.</summary>
sealed class HookLists
{
    readonly List<Scenelet> starting = [];
    readonly HookList fixedSteps = new(static (s, slot) => s.fixedSlot = slot);
    readonly HookList updates = new(static (s, slot) => s.updateSlot = slot);
    readonly HookList lateUpdates = new(static (s, slot) => s.lateSlot = slot);

    public void Add(Scenelet scenelet, bool started)
    {
        if (started) Run(scenelet);
        else starting.Add(scenelet);
    }

    /// <summary>From now on the component takes part in steps and frames.</summary>
    public void Run(Scenelet scenelet)
    {
        var hooks = scenelet.Hooks;
        // A slot of 0 or more means already listed. An OnStart that disables and re-enables its
        // component gets here twice, and must not be listed twice.
        if (hooks.HasFlag(Hook.FixedStep) && scenelet.fixedSlot < 0) fixedSteps.Add(scenelet);
        if (hooks.HasFlag(Hook.Update) && scenelet.updateSlot < 0) updates.Add(scenelet);
        if (hooks.HasFlag(Hook.LateUpdate) && scenelet.lateSlot < 0) lateUpdates.Add(scenelet);
    }

    public void Remove(Scenelet scenelet)
    {
        // The slot is -1 where the component is not listed, and RemoveAt ignores that. An entry in
        // starting stays; Begin skips it unless enabled.
        fixedSteps.RemoveAt(scenelet.fixedSlot);
        updates.RemoveAt(scenelet.updateSlot);
        lateUpdates.RemoveAt(scenelet.lateSlot);
    }

    public void Start()
    {
        // Count is read anew each round, so components enabled by an OnStart start in this same
        // pass.
        for (var i = 0; i < starting.Count; i++) starting[i].Begin();
        starting.Clear();
    }

    public void FixedStep() => fixedSteps.ForEach(Scenelet.FixedStep);

    public void Update() => updates.ForEach(Scenelet.Update);

    public void LateUpdate() => lateUpdates.ForEach(Scenelet.LateUpdate);

    /// <summary>An ordered list that may change while it is walked: removal leaves a hole, holes close after a walk.</summary>
    sealed class HookList(Action<Scenelet, int> setSlot)
    {
        Scenelet?[] items = new Scenelet?[64];
        int count, holes;
        bool walking;

        public void Add(Scenelet scenelet)
        {
            if (count == items.Length) Array.Resize(ref items, count * 2);
            setSlot(scenelet, count);
            items[count++] = scenelet;
        }

        public void RemoveAt(int slot)
        {
            if (slot < 0) return;
            setSlot(items[slot]!, -1);
            items[slot] = null;
            holes++;
            // Closing during a walk would shift items under its index. Otherwise it waits until
            // over half are holes: with count 100, at the 51st.
            if (!walking && holes > 32 && holes > count / 2) Close();
        }

        public void ForEach(Action<Scenelet> hook)
        {
            walking = true;
            var end = count; // what is added during the walk waits for the next one
            for (var i = 0; i < end; i++)
            {
                var item = items[i];
                if (item is null) continue;
                try
                {
                    hook(item);
                }
                catch (Exception error)
                {
                    item.World.Logger.Exception(error, item);
                }
            }
            walking = false;
            if (holes > 0) Close();
        }

        void Close()
        {
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                if (items[i] is not { } item) continue;
                if (kept != i)
                {
                    // [A, hole, C] becomes [A, C], and C's slot goes from 2 to 1.
                    items[kept] = item;
                    setSlot(item, kept);
                }
                kept++;
            }
            Array.Clear(items, kept, count - kept);
            count = kept;
            holes = 0;
        }
    }
}
