// Nothing of its own: the precompiled Qt headers are made with this file and shared by all folders.
