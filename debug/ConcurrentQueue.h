// Hands things from any thread to another, in their order.
#pragma once

#include <deque>
#include <mutex>
#include <optional>

template<class T>
class ConcurrentQueue {
public:
    // Any thread may call this and TryDequeue: both hold the one lock throughout.
    void Enqueue(T item) {
        std::lock_guard lock(queueLock);
        queue.push_back(std::move(item));
    }

    std::optional<T> TryDequeue() {
        std::lock_guard lock(queueLock);
        // Doesn't wait for an item: an empty queue gives an empty optional.
        if (queue.empty()) return {};
        std::optional<T> first = std::move(queue.front());
        // Only after the move, since pop_front destroys the element.
        queue.pop_front();
        return first;
    }

private:
    std::deque<T> queue;
    std::mutex queueLock;
};
